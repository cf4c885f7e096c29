#pragma once

#include "streams/observable.h"
#include "streams/time.h"

namespace Vandrel {
class IApiTimeService;
class IGameSettingsService;
class IUserPlayerPrefs;
}  // namespace Vandrel

namespace Vandrel::PickAPrize {

// How long the button beside the board waits after a free game, by the server's clock.
class PickAPrizeTimeService {
public:
    PickAPrizeTimeService(std::shared_ptr<IUserPlayerPrefs> prefs, std::shared_ptr<IApiTimeService> time,
                          std::shared_ptr<IGameSettingsService> settings)
        : _prefs(std::move(prefs)), _time(std::move(time)), _settings(std::move(settings)) {}
    Observable<TimeSpan> GetCooldown();  // what is left; zero: nothing
    void UpdateCooldown();               // begins now

private:
    std::shared_ptr<IUserPlayerPrefs> _prefs;
    std::shared_ptr<IApiTimeService> _time;
    std::shared_ptr<IGameSettingsService> _settings;
    Lifetime _life;
};

}  // namespace Vandrel::PickAPrize
