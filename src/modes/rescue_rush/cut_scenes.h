#pragma once

#include "engine/animator.h"
#include "engine/graphics.h"
#include "modes/rescue_rush.h"
#include "streams/subject.h"

namespace Vandrel {
class IGameSettingsService;
namespace Board {
class IMapService;
}
}  // namespace Vandrel

namespace Vandrel::Modes::RescueRush {

// A short scene with the category's animal, whose animator says by CompletableEvent when the game may go on beneath it.
class CutSceneView : public Component, public IRushIntroAndEndAnimationView {
public:
    CutSceneView();
    Observable<Unit> Show(Trivia::QuestionCategory category) override;
    Observable<Unit> ChangeView() override;

protected:
    virtual void Dress(Trivia::QuestionCategory category);
    Ref<Animator> _animator = Field("animator", &_animator);

private:
    void CompletableEvent();
    AwaitedStates _awaited{this, &_animator, {"CutScene"}};
    std::string _figure = "fox";  // as the template is drawn
    ReplaySubject<Unit> _completable;
};

class RushIntroAnimationView final : public CutSceneView {};

// Shown as soon as it plays: what belongs to its start waits for that.
class RushEndAnimationView : public CutSceneView {
public:
    Observable<Unit> Show(Trivia::QuestionCategory category) override;
};

// Names who was rescued.
class RushWinEndAnimationView final : public RushEndAnimationView {
    void Dress(Trivia::QuestionCategory category) override;
    std::vector<std::string> _charactersTIDs = Field("charactersTIDs", &_charactersTIDs);  // one a category
    std::string _baseMessageTID = Field("baseMessageTID", &_baseMessageTID);
    Ref<Text> _rescueMessage = Field("rescueMessage", &_rescueMessage);
};

// The first scene is for every level; the n-th after it for the boss of board n, once those are switched on.
class RushIntroAnimationContainerViews final : public Component, public IRushIntroAnimationContainerViews {
public:
    void Provide(std::shared_ptr<IGameSettingsService> settings, std::shared_ptr<Board::IMapService> maps);
    Observable<Unit> Show(Trivia::QuestionCategory category, int levelNumber, int boardNumber) override;
    Observable<Unit> ChangeView(int levelNumber, int boardNumber) override;

private:
    Ref<RushIntroAnimationView> For(int levelNumber, int boardNumber) const;
    std::vector<Ref<RushIntroAnimationView>> _rushIntroAnimationViews = Field("scenes", &_rushIntroAnimationViews);
    std::shared_ptr<IGameSettingsService> _settings;
    std::shared_ptr<Board::IMapService> _maps;
};

// One a map.
class BossLosseCutScenesViews final : public Component, public IBossLosseCutScenesViews {
public:
    Observable<Unit> Show(Trivia::QuestionCategory category, int mapNumber) override;
    Observable<Unit> ChangeView(int mapNumber) override;

private:
    Ref<RushEndAnimationView> For(int mapNumber) const;
    std::vector<Ref<RushEndAnimationView>> _bossLosseAnimations = Field("scenes", &_bossLosseAnimations);
};

}  // namespace Vandrel::Modes::RescueRush
