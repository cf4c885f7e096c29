#pragma once

#include "engine/field.h"
#include "modes/rescue_rush.h"
#include "modes/roulette.h"
#include "trivia/question_view.h"
#include "ui/goal_popups.h"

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
    // The category wheel before a level, and what happens on it.
    virtual Observable<Modes::Roulettes::RouletteEvent> ShowRoulette(const TemplateRef& background) = 0;
    virtual void HideRoulette() = 0;
};

}  // namespace Vandrel::Board
