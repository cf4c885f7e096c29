#pragma once

#include "hex/board_entry.h"
#include "logic/domain/grid_events.h"
#include "logic/domain/level_data.h"

// What the presenters ask of the map's views; tests have views of text.
namespace Vandrel::Hex {

class IHexGameplayView : public IHexMainView {
public:
    virtual Observable<Unit> OnAppear() = 0;                                                         // the curtain has gone
    virtual void DrawMap(const HexSubLevelConfiguration& configuration, int board, float zoom) = 0;  // what surrounds the tiles
    virtual void FinishGame(const CoreGameplayGameResult& result) = 0;                               // closes, then tells the board
};

class IHexagonGridView {
public:
    virtual ~IHexagonGridView() = default;
    virtual void DrawTile(Coordinates at, const Tile& tile) = 0;  // it takes no touch yet
    virtual void SetTileInteractable(Coordinates at, bool interactable) = 0;
    virtual void InitializeCharacter(Coordinates at) = 0;
    virtual void UpdateCharacterPosition(Coordinates at) = 0;  // the cat jumps
    virtual Observable<Coordinates> OnClick() = 0;             // of tiles that take touches
};

// What tiles look like, once they are drawn.
class ITilesView {
public:
    virtual ~ITilesView() = default;
    virtual void SetCategoryOnFog(bool isSeen) = 0;                 // of tiles that are drawn from now on
    virtual void UpdateTile(Coordinates at, const Tile& tile) = 0;  // with a motion, if the player looks on
    // Tiles of chained levels are completed one after the other, and fly to their tasks; steps: from the one that was played.
    virtual void ShowChain(const std::vector<std::pair<Coordinates, Tile>>& completed, const std::vector<int>& steps) = 0;
    virtual void ShowWithinReach(const std::vector<Coordinates>& at) = 0;
    virtual void ShowEnlightened(const Maybe<Coordinates>& at) = 0;  // the hint, in place of the one before
    virtual void ShowFuse(Coordinates bomb) = 0;                     // it explodes soon
    virtual void ShowStarTaken(Coordinates from) = 0;                // it flies to the others
    virtual void ShowKeyTaken(Coordinates from, const Maybe<Coordinates>& padlock) = 0;
    virtual void ShowReward(Coordinates from, int amount) = 0;
};

}  // namespace Vandrel::Hex
