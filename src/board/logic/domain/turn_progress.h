#pragma once

namespace Vandrel::Board {

// Tiles won and coins collected during one turn, by the tiles' positions.
class UserTurnProgress {
public:
    std::vector<int> WonTiles, CollectedCoins;

    void AddTile(int position) { AddOnce(WonTiles, position, "Won tile already added ["); }
    void CollectCoin(int position) { AddOnce(CollectedCoins, position, "Collected Coin already added ["); }
    void Clean() {
        CollectedCoins.clear();
        WonTiles.clear();
    }
    bool WonTileAhead(int tilePosition) const {
        return std::any_of(WonTiles.begin(), WonTiles.end(), [tilePosition](int won) { return won > tilePosition; });
    }

private:
    static void AddOnce(std::vector<int>& positions, int position, const char* refusal) {
        if (std::find(positions.begin(), positions.end(), position) != positions.end())
            throw std::logic_error(refusal + std::to_string(position) + "]");
        positions.push_back(position);
    }
};

struct ChestSpawnResult {
    bool CanSpawn = false;
    int SpawnIndex = -1;
    static ChestSpawnResult Valid(int spawnIndex) { return {true, spawnIndex}; }
    static ChestSpawnResult Invalid() { return {}; }
};

// Steps that the pawn still has to walk.
class IExtraStepsRepository {
public:
    virtual ~IExtraStepsRepository() = default;
    virtual void Put(int steps) = 0;
    virtual int Get() = 0;
    virtual bool HasSteps() = 0;
};
class ExtraStepsMemoryRepository final : public IExtraStepsRepository {
public:
    void Put(int steps) override { _steps = steps; }
    int Get() override { return _steps; }
    bool HasSteps() override { return _steps > 0; }

private:
    int _steps = 0;
};

}  // namespace Vandrel::Board
