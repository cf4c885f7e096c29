#include "logic/state/level_in_play.h"

#include "hex/game_events.h"
#include "logic/domain/pathfinding.h"

namespace Vandrel::Hex {

std::vector<Coordinates> LevelInPlay::GetPlacesToGoOnFrom(const HexagonalGrid& map) const {
    const Coordinates cat = Character.Load();
    const auto isSeen = [](Coordinates, const Tile& tile) { return tile.WasDiscovered(); };
    std::vector<Coordinates> places = _config->IsNewPlayerMovementEnabled() ? map.Where(isSeen) : map.GetGroupedCoordinatesToUnFog(cat);
    std::erase_if(places, [&map](Coordinates at) { return !map.GetTile(at).IsAccessible(); });
    places.push_back(cat);
    return places;
}

std::set<Coordinates> LevelInPlay::GetReach(const HexagonalGrid& map) const {
    return PathfindingService::GetReach(map, GetPlacesToGoOnFrom(map), _config->IsNewPlayerMovementEnabled());
}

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
