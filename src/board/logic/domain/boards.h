#pragma once

#include "board/boards.h"
#include "json/value.h"

namespace Vandrel::Board {

struct BoardData {
    std::string BoardId, BoardNameTid, BoardMusicId, World;
    int BoardNumber = 0, LevelsAmount = 0;
    int BoardOrder = 0;  // its place in the order of play; neighbours differ by one
    std::vector<ChunkDefinition> Chunks;
};

// All boards in the order of play. Read from the same table as the levels, so that their numbers can't disagree.
class BoardsConfiguration {
public:
    explicit BoardsConfiguration(std::vector<BoardData> boards) : _boards(std::move(boards)) {}
    static BoardsConfiguration Load();  // of the game
    static BoardsConfiguration From(const JsonValue& levels);

    BoardData GetBoardOrDefault(const std::string& boardId) const;
    BoardData GetBoardOrDefault(int boardOrder) const;
    const std::vector<BoardData>& Boards() const { return _boards; }

private:
    std::vector<BoardData> _boards;
};

class BoardService final : public IBoardService {
public:
    explicit BoardService(BoardsConfiguration configuration) : _configuration(std::move(configuration)) {}
    Maybe<BoardDefinition> GetBoard(const std::string& boardId) override;
    Maybe<BoardDefinition> GetNextBoard(const std::string& boardId) override;
    int GetPreviousLevelAmount(const std::string& boardId) override;
    int GetBoardForLevel(int currentLevel) override;

private:
    BoardsConfiguration _configuration;
};

}  // namespace Vandrel::Board
