#pragma once

#include "backend/player_prefs.h"
#include "board/player.h"
#include "idols/config.h"
#include "idols/idol.h"
#include "streams/broker.h"

namespace Vandrel::Idols {

// The player's idol: its energy is kept on the device with each change. Its maximum and price are always those of the
// settings.
class IdolsService {
public:
    IdolsService(std::shared_ptr<IUserPlayerPrefs> prefs, std::shared_ptr<IdolsConfig> config, std::shared_ptr<Board::IPlayerGateway> player,
                 MessageBroker bus)
        : _prefs(std::move(prefs)), _config(std::move(config)), _player(std::move(player)), _bus(std::move(bus)) {}

    Maybe<Idol> GetActiveIdol() const;  // none while idols are switched off, or before it was found
    void UpdateIdol(const Idol& idol);  // IdolUpdatedEvent tells of it

    Maybe<int> GetIdolUnlockLevel() const;           // of an idol that waits to be found
    bool IdolUnlocksOnLevel(int levelNumber) const;  // which the player hasn't passed yet
    void TryToAcquireIdol();                         // once the player has come that far; IdolAcquiredEvent tells of it

private:
    void Save(const Idol& idol);

    std::shared_ptr<IUserPlayerPrefs> _prefs;
    std::shared_ptr<IdolsConfig> _config;
    std::shared_ptr<Board::IPlayerGateway> _player;
    MessageBroker _bus;
};

}  // namespace Vandrel::Idols
