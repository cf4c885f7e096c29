#include "logic/state/create_grid.h"

#include "engine/application.h"

namespace Vandrel::Hex {

Observable<Unit> CreateGrid::Do() {
    return Observable<Unit>::Start([level = _level, config = _config] {
        const HexSubLevelConfiguration& configuration = level->Configuration();
        HexagonalGrid grid(configuration.Columns, configuration.Rows);
        for (const TileConfigurationDTO& from : configuration.Tiles) {
            Tile tile(from, *config);
            tile.SetFog(true);
            if (tile.ShouldShowQuestion() && !tile.HasCategory()) tile.SetCategory(GetAllCategories()[std::size_t(Random::Below(6))]);
            grid.SetTile(from.coordinates, tile);
        }
        for (const CollectedReward& taken : level->CollectedRewards.Get(level->MapNumber(), level->Number()))
            if (grid.IsValid(taken.Coordinates) && grid.GetTile(taken.Coordinates).Is(TileKind::Reward))
                grid.UpdateTile(taken.Coordinates, [](Tile& tile) { tile.Complete(); });

        level->Reset();
        level->Grid.Save(grid);
        level->Character.Save(configuration.StartCoordinates);
        level->UnfinishedLevel.Save(level->Number());
    });
}

Observable<Unit> CreateUnfinishedGrid::Do() {
    return Observable<Unit>::Defer([this] {
               const Maybe<HexagonalGrid> saved = _level->Grid.LoadSaved();
               if (!saved) return _createGrid->Do();
               TakeUp(*saved);
               return Observable<Unit>::Return(Unit());
           })
        .DoOnError([level = _level] { level->Reset(); })  // or the next start would fail, too
        .BoundTo(_life);
}

void CreateUnfinishedGrid::TakeUp(const HexagonalGrid& grid) {
    const Coordinates start = _level->Configuration().StartCoordinates;
    _level->Grid.Save(grid);
    if (!_level->Character.IsSaved() || !grid.IsValid(_level->Character.Load())) _level->Character.Save(start);
    _level->Offers.Reset();
}

}  // namespace Vandrel::Hex
