#pragma once

#include "board/tutorial_popup.h"
#include "engine/animator.h"
#include "engine/graphics.h"
#include "views/widgets/swipes.h"

namespace Vandrel::Board {

class TutorialPopupView final : public Component, public ITutorialPopupView {
public:
    void Show() override;
    Observable<Unit> Hide() override;
    Observable<Unit> OnClosed() const override { return _closed; }

    void OnCreated() override;
    void OnEnabled() override;
    void OnDisabled() override { _listeners.Clear(); }

private:
    void CreatePageButtons();
    void OnContinueClicked();
    void MoveTo(int page);
    void SetPageWithoutAnimation(int page);
    void Arrived();
    void SetSwipe(bool enabled);
    float PositionOf(int page) const;
    int LastPage() const { return int(_pages.size()) - 1; }

    Ref<DragHorizontal> _dragArea = Field("dragArea", &_dragArea);
    Ref<SceneObject> _viewport = Field("viewport", &_viewport);  // as wide as a page
    Ref<SceneObject> _content = Field("content", &_content);     // holds the pages side by side
    std::vector<Ref<CanvasGroup>> _pages = Field("pages", &_pages);
    Ref<Button> _pageButton = Field("pageButton", &_pageButton);  // copied for each page
    Colour _currentPageColor = Field("currentPageColor", &_currentPageColor, Colour{0, 255, 0, 255});
    Ref<Button> _continueButton = Field("continue", &_continueButton);
    Ref<Button> _skipButton = Field("skip", &_skipButton);
    Ref<Button> _exitButton = Field("exit", &_exitButton);
    Ref<Button> _leftArrow = Field("left", &_leftArrow);
    Ref<Button> _rightArrow = Field("right", &_rightArrow);
    Ref<Animator> _animator = Field("animator", &_animator);
    AwaitedStates _awaited{this, &_animator, {"Out"}};

    std::vector<Ref<Button>> _pageButtons;
    int _page = 0;
    bool _swipeEnabled = true;
    Subject<Unit> _closed;
    Disposer _listeners;
};

}  // namespace Vandrel::Board
