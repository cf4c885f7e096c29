#include "hex/game_events.h"
#include "logic/turn/turn.h"

namespace Vandrel::Hex {

Observable<Unit> ExplodeTiles::Do(const ExplodeTilesEvent& event) {
    const auto levelIsOver = _eventBus.Receive<ResetRepositoriesEvent>();
    return Timer(_delay).TakeUntil(levelIsOver).Do([this, event] { Explode(event); }).BoundTo(_life);
}

void ExplodeTiles::Explode(const ExplodeTilesEvent& event) {
    const auto grid = _level->Grid.Load();
    std::vector<Coordinates> completed;
    for (const Coordinates at : event.Reached) {
        const Tile tile = grid->GetTile(at);
        if (tile.IsCompleted()) continue;
        const bool isLoose = _config->IsHexChainedEnabled() && (tile.Is(TileKind::Key) || tile.Is(TileKind::Padlock));
        if (tile.Is(TileKind::Reward)) _eventBus.Publish(RewardOf(at, tile, false));  // no popup in the middle of a blast
        else if (tile.HasQuestion() || isLoose) completed.push_back(at);
    }
    completed.push_back(event.Bomb);
    _tiles->CompleteTiles(completed);

    _tiles->ClearFog(grid->GetSeenAfterBlast(event.Reached));
}

}  // namespace Vandrel::Hex
