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

}  // namespace Vandrel::Hex
