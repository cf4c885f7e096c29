#include "spare/register.h"

#include "engine/scene.h"
#include "spare/rescue_header.h"
#include "spare/temple_widgets.h"

namespace Vandrel::Modes {

void RescueRush::RegisterSpare() {
    Classes::Component<RushQuestionHeaderView>("RushQuestionHeaderView");
    Classes::Component<RushQuestionStreakView>("RushQuestionStreakView");
    Classes::Component<RushQuestionViewHud>("RushQuestionViewHud");
}

void TempleTrial::RegisterSpare() {
    Classes::Component<AnswerButtonView>("TempleAnswerButtonView");
    Classes::Component<QuestionRateView>("TempleQuestionRateView");
    Classes::Component<SecretWordDemo>("TempleSecretWordDemo");
    Classes::Component<SelectableKeyboardInputDisplayPerLetter>("SelectableKeyboardInputDisplayPerLetter");
    Classes::Component<TextFeedbackView>("TempleTextFeedbackView");
    Classes::Component<TimerView>("TempleTimerView");
    Classes::Component<TutorialInGameView>("TempleTutorialInGameView");
}

}  // namespace Vandrel::Modes
