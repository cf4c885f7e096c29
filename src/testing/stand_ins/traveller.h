#pragma once

#include "board/player.h"

namespace Vandrel::Board {

// A player who stays where a test puts it.
struct Traveller final : IPlayerGateway {
    explicit Traveller(Player player) : player(player) {}
    Player player;
    Player Get() override { return player; }
    void SetPosition(int) override {}
    void SetLevel(int) override {}
    void SetLastLevel(int) override {}
    void SetMap(int) override {}
    void Initialize() override {}
    void Set(const Player& other) override { player = other; }
};

}  // namespace Vandrel::Board
