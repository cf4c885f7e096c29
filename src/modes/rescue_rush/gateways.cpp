#include "rescue_rush/gateways.h"

#include "backend/game_settings.h"
#include "modes/switches.h"

namespace Vandrel::Modes::RescueRush {

bool RushConfigGateway::IsEasyQuestionForAnotherChanceEnabled() const { return Switches::EasyQuestionForAnotherChance(*_settings); }

Observable<bool> RushUserInventoryServiceGateway::CanAffordAndConsume(PowerUpId, const std::string& questionId) {
    return _consumePowerUp->Execute(Economy::PowerUpId::MagicAnswer, questionId, "resque_rush");
}

Observable<std::int64_t> RushUserInventoryServiceGateway::GetPowerUpStock(PowerUpId powerUpId) {
    if (powerUpId != PowerUpId::MagicAnswer) throw std::invalid_argument("Source power up id");
    return Amount("rightAnswerPowerUp");
}

Observable<std::int64_t> RushUserInventoryServiceGateway::Amount(const std::string& resourceId) {
    return _resources->GetUserResources().Select(
        [resourceId](const std::vector<Economy::QlvUserResource>& all) { return Economy::FindResource(all, resourceId).Amount; });
}

Observable<RushAnotherChanceResult> RushAnotherChancePresenterGateway::Show(const Trivia::QuestionPtr& nextQuestion,
                                                                            const Trivia::QuestionPtr& fallbackQuestion, int currentStreak,
                                                                            int streakLength) {
    return _offer()
        ->Execute({nextQuestion, fallbackQuestion, currentStreak, streakLength}, true)
        .Select([](const AnotherChance::AnotherChanceResult& result) {
            return RushAnotherChanceResult{std::dynamic_pointer_cast<const Trivia::Question>(result.NextQuestion), result.WasAccepted};
        });
}

}  // namespace Vandrel::Modes::RescueRush
