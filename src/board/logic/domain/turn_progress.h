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

}  // namespace Vandrel::Board
