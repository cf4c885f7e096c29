#pragma once

#include "engine/animator.h"
#include "engine/button.h"
#include "engine/control.h"
#include "engine/graphics.h"
#include "foundation/event.h"
#include "streams/subject.h"

// Rules on a few pages to leaf through. Whoever has rules to tell derives a view of its own from TutorialViewBase.
namespace Vandrel::Ui {

// Tells of drags sideways over its object; a quick one is a swipe. Switched off, it takes none.
class DragHorizontal final : public Control {
public:
    static constexpr float SWIPE_DISTANCE_THRESHOLD_IN_PIXELS = 10;
    static constexpr double SWIPE_TIME_THRESHOLD_IN_MILLISECONDS = 500;
    Observable<float> OnDragHorizontal() const { return _onDragHorizontal.AsObservable(); }  // from where it began
    Observable<bool> OnSwipe() const { return _onSwipe.AsObservable(); }                     // true: to the left, as to the next page

private:
    bool TakesPress() const override { return false; }
    bool WantsDrag(Vec2 direction) const override { return std::abs(direction.x) > std::abs(direction.y); }
    void DragStarted(const Pointer& at) override;
    void Dragged(const Pointer& at) override;
    void DragEnded(const Pointer& at) override;

    float _previousPosX = 0, _lastDragDelta = 0;
    TimeSpan _startDragTime;
    Subject<float> _onDragHorizontal;
    Subject<bool> _onSwipe;
};

// The pages with what leads from one to the other. Each time it appears it begins with the first. Only the page in sight
// is active, so that whatever moves on a page begins when the player gets there.
class TutorialPages final : public Component {
public:
    void OnCreated() override;
    void OnEnabled() override;
    void ShowButtons(bool firstTime);  // first: to go on, or past all of it; later: to close it
    int GetCurrentPage() const { return _currentIndex + 1; }
    Observable<Unit> OnContinueClicked() const { return _onContinue.AsObservable(); }  // also by the back key

private:
    void GoTo(int page);
    void EnableSwipe(bool on);
    void Refresh();
    void Finish();

    Ref<DragHorizontal> _dragArea = Field("dragArea", &_dragArea);
    Ref<SceneObject> _strip = Field("strip", &_strip);  // what slides; its parent is as wide as a page
    std::vector<TemplateRef> _pageTemplates = Field("pages", &_pageTemplates);
    Ref<Button> _pageButtonTemplate = Field("pageButton", &_pageButtonTemplate);
    Colour _pageButtonColor = Field("pageColour", &_pageButtonColor);  // of the shown page's button
    Colour _otherButtonColor = Field("otherColour", &_otherButtonColor);
    Ref<SceneObject> _bottomButtonsContainer = Field("bottomButtons", &_bottomButtonsContainer);
    Ref<Button> _continueButton = Field("continueButton", &_continueButton);
    Ref<Button> _skipButton = Field("skipButton", &_skipButton);
    Ref<Button> _exitButton = Field("exitButton", &_exitButton);
    bool _exitStays = Field("exitStays", &_exitStays, false);                    // also beside the buttons of the first time
    Ref<Button> _nextButton = Field("nextButton", &_nextButton, Ref<Button>());  // beside the one past all of it
    Ref<Button> _buttonArrowLeft = Field("left", &_buttonArrowLeft);
    Ref<Button> _buttonArrowRight = Field("right", &_buttonArrowRight);

    std::vector<Ref<CanvasGroup>> _pages;
    std::vector<Ref<Button>> _buttons;
    int _currentIndex = 0;
    Disposer _moving;
    Subject<Unit> _onContinue;
};

class TutorialViewBase : public Component {
public:
    void OnLoad(std::shared_ptr<INotifyEvent> notifyEvent) { _notifyEvent = std::move(notifyEvent); }
    // Opens when subscribed; one item when the player has done with it. It stays until it is closed.
    Observable<Unit> Show(bool firstTime);
    Observable<Unit> Close();  // one item when it has left
    int GetCurrentPage() const { return _pages->GetCurrentPage(); }

protected:
    // What is told when it opens, and when the player leaves it; nothing by default.
    virtual EventPtr GetShowTutorialEvent() { return {}; }
    virtual EventPtr GetCloseTutorialEvent() { return {}; }

private:
    void Tell(const EventPtr& event);

    Ref<TutorialPages> _pages = Field("pages", &_pages);
    Ref<Animator> _animator = Field("animator", &_animator);
    AwaitedStates _awaited{this, &_animator, {"Out"}};
    std::shared_ptr<INotifyEvent> _notifyEvent;
    bool _finished = false;  // by the player
};

}  // namespace Vandrel::Ui
