#pragma once

#include "engine/asset.h"
#include "foundation/json_record.h"

// Records of matches against others, and the base amounts of the board's economy. No match is played yet.
namespace Vandrel::Board {

struct ChunkDTO {
    std::string Id;
    int Size = 0;
    void Fields(JsonFields& f) { f("id", Id)("size", Size); }
};
struct TileResultDTO {
    int Tile = 0;
    std::string Owner;
    void Fields(JsonFields& f) { f("tile", Tile)("owner", Owner); }
};
struct CoinTileDTO {
    int Tile = 0, Coins = 0;
    void Fields(JsonFields& f) { f("tile", Tile)("coins", Coins); }
};
struct BoardDTO {
    std::string Id;
    int Size = 0;
    std::vector<ChunkDTO> Chunks;
    std::vector<TileResultDTO> Results;
    std::vector<CoinTileDTO> Coins;
    void Fields(JsonFields& f) { f("id", Id)("size", Size)("chunks", Chunks)("results", Results)("coins", Coins); }
};

struct PlayerBaseDTO {
    std::string Id;
    int Position = 0, CorrectAmount = 0, HarvestAmount = 0;
    bool IsBot = false;
    std::int64_t BotPlayRemainingTime = 0;
    void Fields(JsonFields& f) {
        f("id", Id)("position", Position)("correctAmount", CorrectAmount)("harvestAmount", HarvestAmount)("isBot", IsBot);
        f("botPlayRemainingTime", BotPlayRemainingTime);
    }
};
struct PlayerForestDTO : PlayerBaseDTO {
    int MushroomCounter = 0;
    void Fields(JsonFields& f) {
        PlayerBaseDTO::Fields(f);
        f("mushroomCounter", MushroomCounter);
    }
};
struct PlayerMainDTO : PlayerBaseDTO {
    std::vector<std::string> UnlockedCharacters;
    void Fields(JsonFields& f) {
        PlayerBaseDTO::Fields(f);
        f("unlockedCharacters", UnlockedCharacters);
    }
};
using PlayerMazeDTO = PlayerBaseDTO;

struct TransactionDTO {
    std::string TransactionEvent;
    void Fields(JsonFields& f) { f("transactionEvent", TransactionEvent); }
};
struct TurnProgressBaseDTO {
    std::string MatchId;
    int Position = 0, CorrectAmount = 0;
    std::vector<int> WonTiles, CollectedTiles;
    std::vector<TransactionDTO> Transactions;
    std::string Country;
    void Fields(JsonFields& f) {
        f("matchId", MatchId)("position", Position)("correctAmount", CorrectAmount)("wonTiles", WonTiles)("collectedTiles", CollectedTiles);
        f("transactions", Transactions)("country", Country);
    }
};

// Boards and their pieces as JSON, for matches without a server.
class OfflineBoardDefinition final : public Asset {
public:
    const std::string& ChunkDefinitions() const { return _chunkDefinitions; }
    const std::string& BoardDefinitions() const { return _boardDefinitions; }

private:
    std::string _chunkDefinitions = Field("chunkDefinitions", &_chunkDefinitions);
    std::string _boardDefinitions = Field("boardDefinitions", &_boardDefinitions);
};

struct EconomyConfig {
    int InitialSoftCurrency = 500;
    int CorrectAnswersToIncrementXp = 3;
    int SoftCurrencyPerCorrectAnswer = 2;
    int SoftCurrencyPerWin = 200;
    int XpRewardPerCorrectStreak = 1;
};

}  // namespace Vandrel::Board
