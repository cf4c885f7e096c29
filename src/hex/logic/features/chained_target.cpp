#include "logic/features/chained_target.h"

namespace Vandrel::Hex {
namespace {
const TimeSpan WithoutTasks = TimeSpan::FromSeconds(5);  // to look at the map
}

bool IsWantedBy(const TaskDTO& task, const Tile& tile) { return tile.GetTypeTile() == task.type || tile.GetItemIfHas() == task.type; }

HexChainedTarget::HexChainedTarget(std::shared_ptr<LevelInPlay> level, MessageBroker eventBus)
    : _level(std::move(level)), _eventBus(std::move(eventBus)) {
    _eventBus.Receive<CompleteTileEvent>().Subscribe(_life, [this](const CompleteTileEvent& tile) { Count(tile.Category); });
    _eventBus.Receive<HexChainedRewardItemColected>().Subscribe(_life, [this](const HexChainedRewardItemColected& item) { Count(item.Key); });
    // The program may have ended between the last tile and the result; and a server's level may ask for nothing.
    _eventBus.Receive<SubLevelStartEvent>()
        .SelectMany([this] {
            const Observable<Unit> seen = GetProgress().empty() ? Timer(WithoutTasks) : Observable<Unit>::Return(Unit());
            return seen.TakeUntil(_eventBus.Receive<ResetRepositoriesEvent>());
        })
        .Subscribe(_life, [this] { FinishIfReached(); });
    _eventBus.Receive<ResetRepositoriesEvent>().Subscribe(_life, [this] { _reached = false; });
}

std::vector<HexChainedTaskProgress> HexChainedTarget::GetProgress() const {
    std::vector<HexChainedTaskProgress> progress;
    const Maybe<TargetDTO>& target = _level->Configuration().Target;
    if (!target) return progress;
    for (const TaskDTO& task : target->tasks) progress.push_back({std::min(CompletedFor(task), task.amount), task.amount, task.type});
    return progress;
}

int HexChainedTarget::CompletedFor(const TaskDTO& task) const {
    const auto counts = [&task](Coordinates, const Tile& tile) { return tile.IsCompleted() && IsWantedBy(task, tile); };
    return int(_level->Grid.Load()->Where(counts).size());
}

void HexChainedTarget::Count(const std::string& type) {
    if (_reached) return;
    for (const TaskDTO& task : _level->Configuration().Target.ValueOr({}).tasks)
        if (const int completed = CompletedFor(task); task.type == type && completed <= task.amount)  // it may have been done before
            _eventBus.Publish(HexChainedTaskProgress{completed, task.amount, type});
    FinishIfReached();
}

void HexChainedTarget::FinishIfReached() {
    const std::vector<HexChainedTaskProgress> tasks = GetProgress();
    const bool isMissing = std::any_of(tasks.begin(), tasks.end(), [](const HexChainedTaskProgress& task) { return task.Missing() > 0; });
    if (!_level->Configuration().Target || isMissing || std::exchange(_reached, true)) return;
    FinishTargetStatus status;
    for (const HexChainedTaskProgress& task : tasks) status[task.TypeOfTilesToComplete] = task.TilesToCompleteAmount;
    _eventBus.Publish(HexChainedTargetCompleted{status});
    _eventBus.Publish(GameFinishedEvent{true, 1, status});
}

}  // namespace Vandrel::Hex
