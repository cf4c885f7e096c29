#pragma once

#include <random>

#include "foundation/dependency_manager.h"
#include "logic/domain/pathfinding.h"
#include "logic/features/chained_target.h"
#include "logic/turn/tiles_interactability.h"
#include "tests/support/hex_game.h"

namespace Vandrel::Hex {

// Somebody simple who plays a level to its end, with as few questions as can be seen at once: to the nearest star, the
// others, then the gate; or to whatever the tasks want. Buys nothing, and needs some time for each touch.
class HexPlayer {
public:
    explicit HexPlayer(HexGame& game, unsigned luck = 1) : _game(game), _luck(luck) {}
    int StarsWanted = 3;
    double RightAnswers = 1;
    std::function<void(Coordinates)> BeforeTouch = [](Coordinates) {};
    std::function<Maybe<Coordinates>()> Choose = [this] { return Next(); };

    int Questions = 0, Touches = 0;
    std::map<std::string, int> LargestStep;  // of each task, with one touch

    void Play() {
        while (!_game.IsOver()) {
            const Maybe<Coordinates> next = Choose();
            if (!next || Touches > 100) throw std::logic_error("there is nothing to touch:\n" + _game.Map());
            const bool asks = Grid().GetTile(*next).ShouldShowQuestion();
            BeforeTouch(*next);
            ++Touches;
            const auto before = Progress();
            _game.Touch(next->X, next->Y);
            if (asks) {
                ++Questions;
                _game.Answer(std::uniform_real_distribution()(_luck) < RightAnswers);
            }
            while (!_game.IsOver() && !DependencyManager::Resolve<TilesInteractabilityService>()->AdmitTouches()) _game.Pass(0.5);
            if (_game.IsOver()) continue;
            const auto after = Progress();
            for (std::size_t i = 0; i < after.size(); ++i) {
                int& largest = LargestStep[after[i].TypeOfTilesToComplete];
                largest = std::max(largest, after[i].CompletedTiles - before[i].CompletedTiles);
            }
        }
    }

private:
    const HexagonalGrid& Grid() const { return *_game.Level().Grid.Load(); }
    using Tasks = std::vector<HexChainedTaskProgress>;
    static Tasks Progress() { return DependencyManager::Resolve<HexChainedTarget>()->GetProgress(); }

    Maybe<Coordinates> Next() const {
        const HexagonalGrid grid = PathfindingService::WithPadlockShut(Grid());
        const auto open = [&](auto wanted) {
            return grid.Where([&](Coordinates, const Tile& tile) { return wanted(tile) && !tile.IsCompleted() && !tile.IsBlocked(); });
        };
        Maybe<Coordinates> next;
        const Tasks tasks = Progress();
        if (!tasks.empty()) {
            next = MostForTasks(grid, tasks);
            if (!next) next = StepTo(grid, open([&tasks](const Tile& tile) { return IsWanted(tile, tasks); }), false);
        } else {
            if (_game.Level().Stars.Get() < StarsWanted) next = StepTo(grid, open([](const Tile& tile) { return tile.Is(TileKind::Star); }), false);
            if (!next && _game.Level().Stars.Get() > 0)
                next = StepTo(grid, grid.Where([](Coordinates, const Tile& tile) { return tile.Is(TileKind::End); }), true);
        }
        for (const TileKind opensWays : {TileKind::Key, TileKind::Bomb, TileKind::RadialBomb})
            if (!next) next = StepTo(grid, open([opensWays](const Tile& tile) { return tile.Is(opensWays); }), false);
        return next;
    }

    static bool IsWanted(const Tile& tile, const Tasks& tasks) {
        return std::any_of(tasks.begin(), tasks.end(), [&](const HexChainedTaskProgress& task) {
            return task.Missing() > 0 && IsWantedBy({0, task.TypeOfTilesToComplete}, tile);
        });
    }
    Maybe<Coordinates> MostForTasks(const HexagonalGrid& grid, const Tasks& tasks) const {
        int most = 0;
        Maybe<Coordinates> best;
        for (const Coordinates at : grid.Where([&](Coordinates at, const Tile&tile) { return IsOpen(at, tile); })) {
            std::set<Coordinates> completed;
            for (const Coordinates reached : Reach(grid, at))
                for (const Coordinates link : grid.GetChain(reached)) completed.insert(link);
            int gain = 0;
            for (const HexChainedTaskProgress& task : tasks) {
                const auto counts = [&](Coordinates link) {
                    return !grid.GetTile(link).IsCompleted() && IsWantedBy({0, task.TypeOfTilesToComplete}, grid.GetTile(link));
                };
                gain += std::min(int(std::count_if(completed.begin(), completed.end(), counts)), task.Missing());
            }
            if (gain > most) most = gain, best = at;
        }
        return best;
    }

    static std::vector<Coordinates> Reach(const HexagonalGrid& grid, Coordinates at) {
        const std::vector<Coordinates> blast = grid.GetBlast(at);
        return blast.empty() ? std::vector{at} : blast;
    }
    bool IsOpen(Coordinates at, const Tile& tile) const { return tile.IsAccessible() && !tile.IsCompleted() && _game.CanTouch(at.X, at.Y); }
    // The tile to touch on the way with the fewest questions.
    Maybe<Coordinates> StepTo(const HexagonalGrid& grid, const std::vector<Coordinates>& targets, bool toGate) const {
        struct Way {
            Coordinates first, at;
        };
        std::map<int, std::vector<Way>> ways;  // by questions
        const auto questions = [&](Coordinates at) { return grid.GetTile(at).ShouldShowQuestion() ? 1 : 0; };
        // Over completed ones only to where the fog lies beyond them.
        const std::vector<Coordinates> inReach = grid.Where([&](Coordinates at, const Tile&) { return _game.CanTouch(at.X, at.Y); });
        for (const bool completed : {false, true})
            for (const Coordinates at : inReach)
                if (grid.GetTile(at).IsAccessible() && grid.GetTile(at).IsCompleted() == completed) ways[questions(at)].push_back({at, at});
        std::set<Coordinates> seen;
        for (int asked = 0; asked <= 64; ++asked)
            for (std::size_t i = 0; i < ways[asked].size(); ++i) {
                const Way way = ways[asked][i];
                if (grid.GetTile(way.at).Is(TileKind::End) && !toGate) continue;
                if (!seen.insert(way.at).second) continue;
                if (std::find(targets.begin(), targets.end(), way.at) != targets.end()) return way.first;
                for (const Coordinates next : grid.GetAccessibleNeighboursCoordinates(way.at))
                    ways[asked + questions(next)].push_back({way.first, next});
            }
        return Nothing;
    }

    HexGame& _game;
    std::mt19937 _luck;
};

}  // namespace Vandrel::Hex
