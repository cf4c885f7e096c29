#include "spare/register.h"

#include "backend/accessors.h"
#include "backend/game_settings.h"
#include "backend/player_identity.h"
#include "backend/player_prefs.h"
#include "backend/server_time.h"
#include "engine/scene.h"
#include "foundation/wiring.h"
#include "spare/rescue_header.h"
#include "spare/temple_services.h"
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
    Singleton<TempleTrialService>(ServiceProvider::TempleTrialService, [] {
        return std::make_shared<TempleTrialService>(PlayTimeParts{ServiceProvider::UserPlayerPrefs(), ServiceProvider::TimeService(),
                                                                  ServiceProvider::PlayerIdentity(), ServiceProvider::GameSettings()});
    });
}

}  // namespace Vandrel::Modes
