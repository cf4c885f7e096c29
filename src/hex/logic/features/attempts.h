#pragma once

#include "board/levels.h"
#include "hex/gateways.h"
#include "logic/state/level_in_play.h"
#include "logic/turn/tiles_interactability.h"
#include "streams/broker.h"

namespace Vandrel::Hex {

// The tries of a chained level: each wrong answer costs one.
class HexAttempts {
public:
    HexAttempts(std::shared_ptr<HexGameConfig> config, std::shared_ptr<Board::ILevelService> levels, std::shared_ptr<Board::IPlayerGateway> player,
                std::shared_ptr<Board::IInMemoryObtainedAttempts> obtained)
        : _config(std::move(config)), _levels(std::move(levels)), _player(std::move(player)), _obtained(std::move(obtained)) {}
    int GetTotalAttempts() const {
        return _config->IsHexChainedRetriesEnabled() ? _levels->GetRetriesForLevel(_player->Get().Level) + _obtained->Get() + 1 : 0;
    }
    int GetUsedAttempts() const { return _used; }
    int GetAttemptsLeft() const { return std::max(0, GetTotalAttempts() - _used); }
    void Consume() { ++_used; }
    void ClearAttempts() {
        _used = 0;
        _obtained->Clear();
    }

private:
    std::shared_ptr<HexGameConfig> _config;
    std::shared_ptr<Board::ILevelService> _levels;
    std::shared_ptr<Board::IPlayerGateway> _player;
    std::shared_ptr<Board::IInMemoryObtainedAttempts> _obtained;
    int _used = 0;
};

// A wrong answer costs a try. Without any the player may pay to go on, each time anew.
class HexAttemptsDaemon {
public:
    HexAttemptsDaemon(MessageBroker eventBus, std::shared_ptr<TilesInteractabilityService> touches, std::shared_ptr<LevelInPlay> level,
                      std::shared_ptr<HexAttempts> attempts, std::shared_ptr<IHexGameplayNavigator> navigator);

private:
    Lifetime _life;
};

}  // namespace Vandrel::Hex
