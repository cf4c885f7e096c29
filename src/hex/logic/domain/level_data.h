#pragma once

#include "board/level_type.h"
#include "hex/chained.h"
#include "logic/domain/tile.h"
#include "streams/maybe.h"

namespace Vandrel::Hex {

// A level as its file describes it; see assets/Levels/hex/README.md.
struct HexSubLevelConfiguration {
    Board::LevelType LevelType = Board::LevelType::HexLevel;  // HexChained: tasks take the place of stars and gate
    std::vector<TileConfigurationDTO> Tiles;
    Coordinates StartCoordinates;
    Maybe<Coordinates> EndCoordinates;
    std::vector<Coordinates> Stars;
    Maybe<TargetDTO> Target;
    Maybe<float> Timer;  // seconds until the lava has risen all the way
    float MapZoom = 1;
    int Columns = 0, Rows = 0;
    void Fields(JsonFields& f);
};

struct LevelFault : std::invalid_argument {
    LevelFault(int line, const std::string& why) : std::invalid_argument("line " + std::to_string(line) + ": " + why), Line(line), Why(why) {}
    int Line;
    std::string Why;
};
// Throws LevelFault.
HexSubLevelConfiguration ReadLevel(const std::string& text);

class HexSublevelIdNotFoundException : public std::runtime_error {
public:
    explicit HexSublevelIdNotFoundException(int level) : std::runtime_error("there is no map for level " + std::to_string(level)) {}
};

// The levels that come with the game, by their number on the board.
class HexSubLevelConfigurationService {
public:
    const HexSubLevelConfiguration& Get(int level);  // throws
    bool Has(int level);
    void Put(int level, HexSubLevelConfiguration configuration) { _read[level] = std::move(configuration); }

private:
    std::map<int, HexSubLevelConfiguration> _read;
    std::map<int, bool> _files;  // whether there is one: the board asks for each of its tiles, again and again
};

}  // namespace Vandrel::Hex
