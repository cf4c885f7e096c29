#pragma once

#include "board/tile.h"

namespace Vandrel::Board {

// Moves the pawn over the board and tells each tile that it reaches. Positions are indices of tiles.
class ITileMovementBehaviour {
public:
    virtual ~ITileMovementBehaviour() = default;
    virtual Observable<Ref<ITile>> Execute(int currentPosition, int targetPosition) = 0;
};

// Makes jumps of the loaded board's pawn: straight from one tile to another.
class IJumpPlayerMovementFactory {
public:
    virtual ~IJumpPlayerMovementFactory() = default;
    virtual std::shared_ptr<ITileMovementBehaviour> Fabricate() = 0;
};

// Walks the pawn on by that many tiles, after a won level. Gives the tile under it at the end, also when it may not go.
class IAdvancePlayer {
public:
    virtual ~IAdvancePlayer() = default;
    virtual Observable<Ref<ITile>> Execute(int amount) = 0;
};

// Tiles that show how far away the pawn is.
class ITileAlphaUpdateable {
public:
    virtual ~ITileAlphaUpdateable() = default;
    virtual void SetAlpha(float alpha) = 0;
    virtual float GetAlpha() = 0;
};
class ITileColorUpdateable {
public:
    virtual ~ITileColorUpdateable() = default;
    virtual void SetAvailableColor() = 0;
    virtual void SetVisitedColor() = 0;
};

// An absent tile is one that doesn't change.
class ITileAlphaUpdater {
public:
    virtual ~ITileAlphaUpdater() = default;
    virtual void Execute(int tileIndex, const Ref<ITileAlphaUpdateable>& tile, int playerPosition) = 0;
};
class ITileColorUpdater {
public:
    virtual ~ITileColorUpdater() = default;
    virtual void Execute(int tileIndex, const Ref<ITileColorUpdateable>& tile, int playerPosition) = 0;
};

}  // namespace Vandrel::Board
