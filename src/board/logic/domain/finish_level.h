#pragma once

#include "analytics/event_tagger.h"
#include "backend/player_prefs.h"
#include "board/gateways.h"
#include "board/player.h"
#include "board/tile.h"
#include "board/tracker.h"
#include "foundation/event.h"
#include "streams/lifetime.h"
#include "users/profiles.h"

namespace Vandrel::Ui {
class IMessagePopup;
}

namespace Vandrel::Board {

// Tells the rest of the game that a level was won, and analytics of the first 10, 20 and 30. Comes before the win is
// recorded: only then is the first time known.
class FinishLevelMetricsService {
public:
    FinishLevelMetricsService(std::shared_ptr<INotifyEvent> notifyEvent, std::shared_ptr<IPlayerGateway> player)
        : _notifyEvent(std::move(notifyEvent)), _player(std::move(player)) {}
    void TrackLevelFinishedMetrics(const Ref<ITile>& currentTile);

private:
    std::shared_ptr<INotifyEvent> _notifyEvent;
    std::shared_ptr<IPlayerGateway> _player;
};

// Raises the highest level that the player has won to the one just played, unless it was a replay.
class RecordCompletedLevel {
public:
    RecordCompletedLevel(std::shared_ptr<IPlayerGateway> player, std::shared_ptr<ICurrentTileService> currentTile,
                         std::shared_ptr<Analytics::IEventTagger> tagger)
        : _player(std::move(player)), _currentTile(std::move(currentTile)), _tagger(std::move(tagger)) {}
    void Execute();

private:
    std::shared_ptr<IPlayerGateway> _player;
    std::shared_ptr<ICurrentTileService> _currentTile;
    std::shared_ptr<Analytics::IEventTagger> _tagger;
};

class WinLevelService final : public IFinishLevelService {
public:
    WinLevelService(std::shared_ptr<Users::IApiLevelService> api, std::shared_ptr<ILocalPlayerPrefs> prefs, std::function<std::string()> userId)
        : _api(std::move(api)), _prefs(std::move(prefs)), _userId(std::move(userId)) {}
    Observable<Unit> Notify(int currentLevel, int starsCollected) override;
    Observable<Unit> SendWhatIsLeft() override;

private:
    void TakeOverOldReports();

    std::shared_ptr<Users::IApiLevelService> _api;
    std::shared_ptr<ILocalPlayerPrefs> _prefs;
    std::function<std::string()> _userId;
    Lifetime _life;
};

// Tells the player of a win that the server has refused for good: after the next start that level isn't won. It is noted until
// he has been told, which takes a board at rest.
class RefusedWins {
public:
    RefusedWins(const std::shared_ptr<Users::IApiLevelService>& api, std::shared_ptr<IUserPlayerPrefs> prefs,
                std::shared_ptr<Ui::IMessagePopup> messages);
    bool IsDue() const;
    void Tell();

private:
    std::shared_ptr<IUserPlayerPrefs> _prefs;
    std::shared_ptr<Ui::IMessagePopup> _messages;
    Lifetime _life;
};

}  // namespace Vandrel::Board
