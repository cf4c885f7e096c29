#pragma once

#include "backend/player_prefs.h"
#include "board/gateways.h"
#include "board/player.h"
#include "board/stars.h"
#include "board/tracker.h"
#include "foundation/event.h"

namespace Vandrel::Board {

class PlayerPrefsLevelTimesPlayedRepository final : public ILevelTimesPlayedRepository {
public:
    explicit PlayerPrefsLevelTimesPlayedRepository(std::shared_ptr<ILocalPlayerPrefs> prefs) : _prefs(std::move(prefs)) {}
    int Get(int level) override;
    void Increment(int level) override;

private:
    std::shared_ptr<ILocalPlayerPrefs> _prefs;
};

class GameplayMetricsAdapter final : public IGameplayMetricsGateway {
public:
    GameplayMetricsAdapter(std::shared_ptr<INotifyEvent> notifyEvent, std::shared_ptr<IPlayerGateway> player,
                           std::shared_ptr<IGameplayTracker> tracker, std::shared_ptr<ILevelTimesPlayedRepository> timesPlayed)
        : _notifyEvent(std::move(notifyEvent)), _player(std::move(player)), _tracker(std::move(tracker)), _timesPlayed(std::move(timesPlayed)) {}
    void TrackBonusLevelClaimed() override;

private:
    std::shared_ptr<INotifyEvent> _notifyEvent;
    std::shared_ptr<IPlayerGateway> _player;
    std::shared_ptr<IGameplayTracker> _tracker;
    std::shared_ptr<ILevelTimesPlayedRepository> _timesPlayed;
};

}  // namespace Vandrel::Board
