#pragma once

#include "foundation/accessor.h"

namespace Vandrel::Board {

// Where the player stands. A value: a copy never changes when the store does.
class Player {
public:
    static constexpr const char* BoardPrefix = "board-";
    Player(int position, int map, int levelId, int highestCompleted)
        : Position(position), Level(levelId), HighestLevelCompleted(highestCompleted), _map(map) {}

    int Position;               // index of the tile under the pawn
    int Level;                  // played next, or being played; numbers run on across boards
    int HighestLevelCompleted;  // 0: none
    std::string MapId() const { return BoardPrefix + std::to_string(_map); }
    int MapNumber() const { return _map; }
    std::string ToString() const;
    bool operator==(const Player&) const = default;

private:
    int _map;
};

class IPlayerGateway {
public:
    virtual ~IPlayerGateway() = default;
    virtual Player Get() = 0;
    virtual void SetPosition(int tileIndex) = 0;
    virtual void SetLevel(int levelId) = 0;
    virtual void SetLastLevel(int levelId) = 0;
    virtual void SetMap(int map) = 0;
    virtual void Initialize() = 0;
    virtual void Set(const Player& player) = 0;
};

}  // namespace Vandrel::Board

namespace Vandrel::ServiceProvider {
inline constexpr Accessor<Board::IPlayerGateway> PlayerGateway{"ServiceProvider.PlayerGateway"};
}
