#pragma once

#include "lucky_spin/remaining_time.h"
#include "streams/time.h"

namespace Vandrel {
class IGameSettingsService;
class IUserPlayerPrefs;
}  // namespace Vandrel

namespace Vandrel::LuckySpin {

// Spins for a video. Each of the player's one or two videos can be watched again half an hour later.
class SpinVideos final : public ISpinRemainingTimeService {
public:
    SpinVideos(std::shared_ptr<IUserPlayerPrefs> kept, std::shared_ptr<IGameSettingsService> settings)
        : _kept(std::move(kept)), _settings(std::move(settings)) {}

    int GetRemainingSeconds() override;
    bool IsReady() { return GetRemainingSeconds() == 0; }
    int Next() const;  // 0 or 1: which one would be watched now
    static const char* SpaceOf(int video);
    void Watched(int video);
    void GiveBack(int video);

private:
    int RemainingSeconds(int video) const;

    std::shared_ptr<IUserPlayerPrefs> _kept;
    std::shared_ptr<IGameSettingsService> _settings;
};

}  // namespace Vandrel::LuckySpin
