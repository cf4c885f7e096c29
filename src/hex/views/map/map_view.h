#pragma once

#include "engine/back_behaviour.h"
#include "engine/button.h"
#include "shell/view.h"
#include "views/hud/hud.h"
#include "views/lava/lava_view.h"
#include "views/map/grid_view.h"

namespace Vandrel::Hex {

// The screen of a level on a hexagon map, over the board.
class UnityHexagonMapContent final : public Shell::UnityView, public IHexGameplayView {
public:
    Observable<CoreGameplayGameResult> OnGameFinished() override { return _finished.AsObservable(); }
    Observable<Unit> OnAppear() override { return _appeared.AsObservable(); }
    void DrawMap(const HexSubLevelConfiguration& configuration, int board, float zoom) override;
    void FinishGame(const CoreGameplayGameResult& result) override;

    const Ref<UnityHexagonGrid>& Grid() const { return _grid; }
    const Ref<UnityHexLevelTimerView>& Lava() const { return _lava; }
    const Ref<UnityHexHudView>& Hud() const { return _hud; }
    const Ref<SceneObject>& QuestionsParent() const { return _questions; }
    const Ref<SceneObject>& TopicsParent() const { return _topics; }
    const Property<bool>& IsUnderPopup() const { return _isUnderPopup; }
    void SetCovered(bool covered) { _scene->SetActive(!covered); }       // by a question: nothing of it is drawn then
    Observable<Unit> LeaveClicked() const { return _leave->Clicked(); }  // also by the back key
    Observable<Unit> RulesClicked() const { return _rules->Clicked(); }

private:
    void DidAppear() override { _appeared.OnNext(); }
    void DidShowOverlay() override { CountPopups(1); }
    void DidDismissOverlay() override { CountPopups(-1); }
    void CountPopups(int more);

    Ref<UnityHexagonGrid> _grid = Field("grid", &_grid);
    Ref<UnityHexLevelTimerView> _lava = Field("lava", &_lava);
    Ref<UnityHexHudView> _hud = Field("hud", &_hud);
    std::vector<std::shared_ptr<HexWorld>> _worlds = Field("worlds", &_worlds);  // one a board
    Ref<Image> _back = Field("back", &_back);
    Ref<Image> _head = Field("head", &_head);
    Ref<Image> _foot = Field("foot", &_foot);
    Ref<SceneObject> _scene = Field("scene", &_scene);
    Ref<SceneObject> _questions = Field("questions", &_questions);
    Ref<SceneObject> _topics = Field("topics", &_topics);
    Ref<Button> _leave = Field("leave", &_leave);
    Ref<Button> _rules = Field("rules", &_rules);
    Ref<SceneObject> _scenery = Field("scenery", &_scenery);
    Ref<SceneObject> _idol = Field("idol", &_idol);  // it makes room for popups
    int _popups = 0;
    Property<bool> _isUnderPopup;
    Subject<Unit> _appeared;
    Subject<CoreGameplayGameResult> _finished;
};

}  // namespace Vandrel::Hex
