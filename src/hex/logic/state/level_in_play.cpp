#include "logic/state/level_in_play.h"

#include "hex/game_events.h"

namespace Vandrel::Hex {

void LevelInPlay::Reset() {
    Grid.Clear();
    Character.Reset();
    Stars.Reset();
    BombsUsed.Reset();
    Offers = LavaOffers = {};
    StarCategory = Nothing;
    Topic = Nothing;
    UnfinishedLevel.Clear();
    _begun.Clear();
    _takenUp = Nothing;
    _eventBus.Publish(ResetRepositoriesEvent());
}

}  // namespace Vandrel::Hex
