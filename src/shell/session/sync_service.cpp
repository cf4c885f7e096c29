#include "session/sync_service.h"

#include "engine/log.h"

namespace Vandrel::Shell {
namespace {

constexpr double patience = 15;  // seconds, for stages that the game can do without

std::map<SyncTime, std::vector<SyncStage>>& Stages() {
    static std::map<SyncTime, std::vector<SyncStage>> all;
    return all;
}

// Exactly one item, whatever the stage gives.
Observable<Unit> One(const SyncStage& stage) {
    const Observable<Unit> run = Observable<Unit>::Defer(stage.run).TakeLast().DefaultIfEmpty();
    if (stage.required)
        return run.DoOnError(
            [name = stage.name](const std::exception& error) { Log(Severity::Error, "synchronisation stops at " + name + ": " + error.what()); });
    return run.Timeout(TimeSpan::FromSeconds(patience)).Catch([name = stage.name](const std::exception& error) {
        Log(Severity::Warning, "synchronisation goes on without " + name + ": " + error.what());
        return Observable<Unit>::Return({});
    });
}

}  // namespace

Observable<Unit> SyncService::Synchronize() {
    std::vector<Observable<Unit>> groups;
    for (const std::vector<SyncStage>& group : _groups) {
        std::vector<Observable<Unit>> stages;
        for (const SyncStage& stage : group) stages.push_back(One(stage));
        groups.push_back(Merge(stages));
    }
    return Concat(groups);
}

void AddSyncStage(SyncTime when, SyncStage stage) { Stages()[when].push_back(std::move(stage)); }

std::shared_ptr<ISyncService> MakeSyncService() {
    std::vector<std::vector<SyncStage>> groups;
    for (const auto& [when, stages] : Stages()) groups.push_back(stages);
    return std::make_shared<SyncService>(std::move(groups));
}

int SyncService::Count() {
    std::size_t count = 0;
    for (const std::vector<SyncStage>& group : _groups) count += group.size();
    return int(count);
}

}  // namespace Vandrel::Shell
