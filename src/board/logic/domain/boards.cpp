#include "logic/domain/boards.h"

#include "board/player.h"
#include "engine/resources.h"

namespace Vandrel::Board {
namespace {

Maybe<BoardDefinition> DefinitionOf(const BoardData& data) {
    if (data.BoardId.empty()) return Nothing;
    BoardDefinition board;
    board.Id = data.BoardId;
    board.Chunks = data.Chunks;
    if (!data.BoardMusicId.empty()) board.BoardMusic = Audio::AudioClipProvider::GetMusicClip(data.BoardMusicId);
    board.BoardNumber = data.BoardNumber;
    board.LevelsAmount = data.LevelsAmount;
    board.BoardNameTid = data.BoardNameTid;
    board.World = data.World;
    return board;
}

}  // namespace

BoardsConfiguration BoardsConfiguration::Load() { return From(JsonValue::ParseWithComments(Resources::Text("Levels/levels.json").Value())); }

BoardsConfiguration BoardsConfiguration::From(const JsonValue& levels) {
    std::vector<BoardData> boards;
    for (const JsonValue& map : levels.At("maps").Items()) {
        BoardData board;
        board.BoardNumber = static_cast<int>(map.Integer("map"));
        board.BoardId = Player::BoardPrefix + std::to_string(board.BoardNumber);
        board.World = map.String("world");
        board.BoardNameTid = "TID_world_" + board.World;
        board.BoardMusicId = board.World;
        board.LevelsAmount = static_cast<int>(map.At("levels").Size());
        for (const char* piece : BoardPieces) board.Chunks.push_back({board.World + "/" + piece, TilesOfAPiece});
        board.BoardOrder = static_cast<int>(boards.size()) + 1;
        boards.push_back(std::move(board));
    }
    return BoardsConfiguration(std::move(boards));
}

BoardData BoardsConfiguration::GetBoardOrDefault(const std::string& boardId) const {
    for (const BoardData& board : _boards)
        if (board.BoardId == boardId) return board;
    return {};
}
BoardData BoardsConfiguration::GetBoardOrDefault(int boardOrder) const {
    for (const BoardData& board : _boards)
        if (board.BoardOrder == boardOrder) return board;
    return {};
}

Maybe<BoardDefinition> BoardService::GetBoard(const std::string& boardId) { return DefinitionOf(_configuration.GetBoardOrDefault(boardId)); }

Maybe<BoardDefinition> BoardService::GetNextBoard(const std::string& boardId) {
    return DefinitionOf(_configuration.GetBoardOrDefault(_configuration.GetBoardOrDefault(boardId).BoardOrder + 1));
}

int BoardService::GetPreviousLevelAmount(const std::string& boardId) {
    int levels = 0;
    for (int order = _configuration.GetBoardOrDefault(boardId).BoardOrder - 1;; --order) {
        const BoardData board = _configuration.GetBoardOrDefault(order);
        if (board.BoardId.empty()) return levels;
        levels += board.LevelsAmount;
    }
}

int BoardService::GetBoardForLevel(int currentLevel) {
    const auto& boards = _configuration.Boards();
    if (boards.empty()) throw std::logic_error("there are no boards");
    for (const BoardData& board : boards) {
        currentLevel -= board.LevelsAmount;
        if (currentLevel <= 0) return board.BoardNumber;
    }
    return boards.back().BoardNumber;
}

}  // namespace Vandrel::Board
