#pragma once

#include "backend/game_settings.h"
#include "backend/player_prefs.h"
#include "streams/broker.h"
#include "ui/onboarding.h"

namespace Vandrel::Ui {

// Runs one onboarding at a time. What has begun once never comes back for that player, whether or not it was read to its
// end: nothing of a run is kept, so that a kill leaves nothing behind.
class Onboardings final : public IOnboardings {
public:
    Onboardings(std::shared_ptr<IUserPlayerPrefs> prefs, std::shared_ptr<IGameSettingsService> settings, MessageBroker bus);
    void RegisterSteps(const std::vector<OnboardingStepsCollection>& collections) override;
    bool Shows(const std::string& configName, const std::string& stepName) const override { return _shown == configName + "/" + stepName; }

private:
    using Collection = std::shared_ptr<const OnboardingStepsCollection>;
    void TryToBegin(const Collection& collection);
    void ShowStep(std::size_t number);
    void EndStep(std::size_t number);
    void End();

    std::shared_ptr<IUserPlayerPrefs> _prefs;
    std::shared_ptr<IGameSettingsService> _settings;
    MessageBroker _bus;
    Collection _running;
    std::string _shown;  // empty: none
    Disposer _step, _run;
    Lifetime _life;
};

}  // namespace Vandrel::Ui
