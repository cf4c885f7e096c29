#include "logic/features/chained_target.h"

namespace Vandrel::Hex {

bool IsWantedBy(const TaskDTO& task, const Tile& tile) { return tile.GetTypeTile() == task.type || tile.GetItemIfHas() == task.type; }

HexChainedTarget::HexChainedTarget(std::shared_ptr<LevelInPlay> level, MessageBroker eventBus)
    : _level(std::move(level)), _eventBus(std::move(eventBus)) {
    _eventBus.Receive<CompleteTileEvent>().Subscribe(_life, [this](const CompleteTileEvent& tile) { Count(tile.Category); });
    _eventBus.Receive<HexChainedRewardItemColected>().Subscribe(_life, [this](const HexChainedRewardItemColected& item) { Count(item.Key); });
    // The program may have ended between the last tile and the result.
    _eventBus.Receive<SubLevelStartEvent>().Subscribe(_life, [this] { FinishIfReached(); });
    _eventBus.Receive<ResetRepositoriesEvent>().Subscribe(_life, [this] { _reached = false; });
}

std::vector<HexChainedTaskProgress> HexChainedTarget::GetProgress() const {
    std::vector<HexChainedTaskProgress> progress;
    const Maybe<TargetDTO>& target = _level->Configuration().Target;
    if (!target) return progress;
    for (const TaskDTO& task : target->tasks) {
        const auto counts = [&](Coordinates, const Tile& tile) { return tile.IsCompleted() && IsWantedBy(task, tile); };
        progress.push_back({std::min(int(_level->Grid.Load()->Where(counts).size()), task.amount), task.amount, task.type});
    }
    return progress;
}

void HexChainedTarget::Count(const std::string& type) {
    if (_reached) return;
    for (const HexChainedTaskProgress& task : GetProgress())
        if (task.TypeOfTilesToComplete == type) _eventBus.Publish(task);
    FinishIfReached();
}

void HexChainedTarget::FinishIfReached() {
    const std::vector<HexChainedTaskProgress> tasks = GetProgress();
    const bool isMissing = std::any_of(tasks.begin(), tasks.end(), [](const HexChainedTaskProgress& task) { return task.Missing() > 0; });
    if (tasks.empty() || isMissing || std::exchange(_reached, true)) return;
    FinishTargetStatus status;
    for (const HexChainedTaskProgress& task : tasks) status[task.TypeOfTilesToComplete] = task.TilesToCompleteAmount;
    _eventBus.Publish(HexChainedTargetCompleted{status});
    _eventBus.Publish(GameFinishedEvent{true, 1, status});
}

}  // namespace Vandrel::Hex
