#pragma once

#include "board/config.h"
#include "economy/power_up.h"
#include "economy/user_resources.h"
#include "modes/another_chance.h"
#include "rescue_rush/rush.h"

// What joins the rules of a rescue to the rest of the game.
namespace Vandrel {
class IGameSettingsService;
}

namespace Vandrel::Modes::RescueRush {

class RushConfigGateway final : public IRushConfig {
public:
    RushConfigGateway(std::shared_ptr<Board::IGameConfig> config, std::shared_ptr<IGameSettingsService> settings)
        : _config(std::move(config)), _settings(std::move(settings)) {}
    int MagicAnswerPrice() const override { return _config->GetPowerUpPrice(Economy::PowerUpId::MagicAnswer); }
    TimeSpan SkipButtonCooldown() const override { return TimeSpan::FromSeconds(8); }
    TimeSpan IncorrectQuestionDecreaseTime() const override { return TimeSpan::FromSeconds(5); }
    TimeSpan CorrectQuestionIncreaseTime() const override { return TimeSpan::FromSeconds(3); }
    bool IsEasyQuestionForAnotherChanceEnabled() const override;

private:
    std::shared_ptr<Board::IGameConfig> _config;
    std::shared_ptr<IGameSettingsService> _settings;
};

class RushUserInventoryServiceGateway final : public IRushUserInventoryService {
public:
    RushUserInventoryServiceGateway(std::shared_ptr<Economy::IUserResources> resources, std::shared_ptr<Economy::IConsumePowerUp> consumePowerUp)
        : _resources(std::move(resources)), _consumePowerUp(std::move(consumePowerUp)) {}
    Observable<bool> CanAffordAndConsume(PowerUpId powerUpId, const std::string& questionId) override;
    Observable<std::int64_t> GetPowerUpStock(PowerUpId powerUpId) override;
    Observable<std::int64_t> GetCurrentCoinsAmount() override { return Amount("coins"); }

private:
    Observable<std::int64_t> Amount(const std::string& resourceId);
    std::shared_ptr<Economy::IUserResources> _resources;
    std::shared_ptr<Economy::IConsumePowerUp> _consumePowerUp;
};

// Asks for the offer anew each time: after another login it is another one.
class RushAnotherChancePresenterGateway final : public IRushAnotherChancePresenter {
public:
    explicit RushAnotherChancePresenterGateway(std::function<std::shared_ptr<AnotherChance::IShowAnotherChance>()> offer)
        : _offer(std::move(offer)) {}
    Observable<RushAnotherChanceResult> Show(const Trivia::QuestionPtr& nextQuestion, const Trivia::QuestionPtr& fallbackQuestion, int currentStreak,
                                             int streakLength) override;

private:
    std::function<std::shared_ptr<AnotherChance::IShowAnotherChance>()> _offer;
};

}  // namespace Vandrel::Modes::RescueRush
