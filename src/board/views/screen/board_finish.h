#pragma once

#include "engine/animator.h"
#include "engine/button.h"
#include "engine/graphics.h"
#include "streams/subject.h"
#include "texts/localized_text.h"
#include "ui/popup_display_handler.h"
#include "views/tiles/trivia_board_view.h"

namespace Vandrel::Board {

// The board that a finished one leads to.
struct NextBoard {
    BoardDefinition Board;
    int FirstLevel = 0, LastLevel = 0;
};

// What both screens of a finished board do besides their pictures.
class BoardFinishPresenter {
public:
    void OnStart(int boardNumber);
    Observable<Unit> OnClose() const { return _closed.AsObservable(); }  // of this showing
    void OnContinueClicked();

private:
    Subject<Unit> _closed;
};

// A board is finished: everybody celebrates, and sails to the one that comes next.
class BoardFinishView final : public Component {
public:
    Observable<Unit> Show(const NextBoard& next);  // done when the player goes on
    void OnDisabled() override { _shown.Clear(); }

private:
    Ref<Animator> _animator = Field("animator", &_animator);
    AwaitedStates _awaited{this, &_animator, {"Show", "Hide"}};
    Ref<Button> _continueButton = Field("continue", &_continueButton);
    Ref<SceneObject> _imageContainer = Field("image", &_imageContainer);
    Ref<Text> _titleText = Field("name", &_titleText);
    Ref<Translation::ParameterizedLocalizedTextMeshPro> _levelsText = Field("levels", &_levelsText);
    std::shared_ptr<BoardViewDecorationCollection> _decorations = Field("decorations", &_decorations);
    BoardFinishPresenter _presenter;
    Disposer _shown;
};

// The same with a celebration of its own for each board; the button in it goes on.
class BoardFinishAnimationsView final : public Component {
public:
    bool HasAnimationFor(int boardNumber) const;
    Observable<Unit> Show(const NextBoard& next);  // there must be one for its number
    void OnDisabled() override;

private:
    std::vector<int> _mapNumbers = Field("mapNumbers", &_mapNumbers);
    std::vector<TemplateRef> _animations = Field("animations", &_animations);  // one a number
    Ref<SceneObject> _container = Field("container", &_container);
    BoardFinishPresenter _presenter;
    Disposer _shown;
};

// What the board that has just ended earned in the player's league.
class GeneralResultView final : public Component {
public:
    Observable<Unit> Show();  // done when it is closed
    Observable<Unit> Close();

private:
    void ShowSimpleStatics() { _simpleStatics->SetActive(true); }
    void ShowRanking() { _ranking->SetActive(true); }

    Ref<SceneObject> _simpleStatics = Field("simpleStatics", &_simpleStatics);
    Ref<SceneObject> _ranking = Field("ranking", &_ranking);
    Ref<Button> _closeButton = Field("close", &_closeButton);
    Ref<Ui::PopupDisplayHandler> _popup = Field("popup", &_popup);
};

}  // namespace Vandrel::Board
