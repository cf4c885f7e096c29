#pragma once

#include "board/tile.h"
#include "modes/roulette.h"

namespace Vandrel::Board {

// A tile on which a level is played.
class ILevelTile : public virtual ITile {
public:
    virtual bool IsTileTopic() = 0;
    virtual void SetAppearance() = 0;                                        // redraws it for the player's progress
    virtual Observable<Modes::Roulettes::RouletteEvent> ShowRoulette() = 0;  // what happens on it
    virtual void HideRoulette() = 0;
    virtual Observable<Unit> OnTileClick() = 0;
};

// Something on a level's tile that is told which level it stands on, by another feature: a gate, a badge.
// Whatever implements it below assets/Board/LevelTile.tmpl.
class ILevelTileWidget {
public:
    virtual ~ILevelTileWidget() = default;
    virtual void Initialize(int levelNumber) = 0;
};

}  // namespace Vandrel::Board
