#pragma once

#include "board/player.h"

namespace Vandrel::Board {

// The one record of where the player stands. Kept in memory: the server knows the level, and the rest follows from it.
class InMemoryPlayerGateway final : public IPlayerGateway {
public:
    Player Get() override { return _player; }
    void SetPosition(int tileIndex) override { _player.Position = tileIndex; }
    void SetLevel(int levelId) override { _player.Level = levelId; }
    void SetLastLevel(int levelId) override { _player.HighestLevelCompleted = levelId; }
    void SetMap(int map) override { _player = Player(_player.Position, map, _player.Level, _player.HighestLevelCompleted); }
    void Initialize() override {}
    void Set(const Player& player) override { _player = player; }

private:
    Player _player{0, 1, 1, 0};
};

}  // namespace Vandrel::Board
