#pragma once

#include "engine/field.h"
#include "modes/rescue_rush.h"
#include "trivia/question_view.h"
#include "ui/goal_popups.h"

namespace Vandrel {
class IEventSender;
}

namespace Vandrel::Board {

// The popups and overlays that the board's tiles open. Each is made when it's first asked for, and again when it was
// destroyed.
class IGameplayPopupAndViews {
public:
    virtual ~IGameplayPopupAndViews() = default;
    virtual Ref<Trivia::IQuestionView> QuestionViewInstance() = 0;
    virtual Ref<Ui::IGoalPopupViewsContainer> GoalPopupViewsInstance() = 0;
    virtual Ref<Modes::RescueRush::IRushIntroAnimationContainerViews> RushIntroAnimationContainerInstance() = 0;
    virtual Ref<Modes::RescueRush::IRushIntroAndEndAnimationView> RushWinAnimationInstance() = 0;
    virtual Ref<Modes::RescueRush::IRushIntroAndEndAnimationView> RushLoseAnimationInstance() = 0;
    virtual Ref<Modes::RescueRush::IBossLosseCutScenesViews> BossLosseCutScenesViewsInstance() = 0;
    // The category wheel before a level; it tells the sender what happens (modes/roulette.h).
    virtual void ShowRoulette(const std::shared_ptr<IEventSender>& events, const TemplateRef& background) = 0;
    virtual void HideRoulette() = 0;
};

}  // namespace Vandrel::Board
