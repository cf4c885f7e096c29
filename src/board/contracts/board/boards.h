#pragma once

#include "audio/audio.h"
#include "streams/maybe.h"

namespace Vandrel::Board {

// A piece of a board's picture with its tiles: the template Chunks/ID.
struct ChunkDefinition {
    std::string Id;
    int Size = 0;  // how many tiles, level or not
    bool operator==(const ChunkDefinition&) const = default;
};

// Every world is made of these, from the start upwards: "sunny_isles/start" is the first chunk of the first board.
inline constexpr const char* BoardPieces[] = {"start", "middle-1", "middle-2", "finish"};
inline constexpr int TilesOfAPiece = 5;

struct BoardDefinition {
    std::string Id;                       // "board-3", as Player::MapId says
    std::vector<ChunkDefinition> Chunks;  // from the start upwards
    Audio::AudioClip BoardMusic;
    int BoardNumber = 0;
    int LevelsAmount = 0;
    std::string BoardNameTid;  // its name's translation key
    std::string World;         // the pictures it is made of: "sunny_isles"
    bool operator==(const BoardDefinition&) const = default;
};

class IBoardService {
public:
    virtual ~IBoardService() = default;
    virtual Maybe<BoardDefinition> GetBoard(const std::string& boardId) = 0;
    virtual Maybe<BoardDefinition> GetNextBoard(const std::string& playerBoardId) = 0;
    virtual int GetPreviousLevelAmount(const std::string& boardId) = 0;  // levels of all boards before it
    virtual int GetBoardForLevel(int currentLevel) = 0;                  // beyond the last board: the last one
};

}  // namespace Vandrel::Board
