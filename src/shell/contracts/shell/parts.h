#pragma once

#include "shell/session.h"

// What the wiring makes of the shell.
namespace Vandrel::Shell {

// One thing that is loaded for the player.
struct SyncStage {
    std::string name;
    std::function<Observable<Unit>()> run;  // called at each subscription
    // Without it the player can't play. Any other stage that fails, or takes too long, is logged and passed over.
    bool required = false;
};
// One time after the other, the stages of one side by side.
enum class SyncTime { Campaign, Settings, Conversion, Possessions, Progress, Place, Debts };
void AddSyncStage(SyncTime when, SyncStage stage);  // before the first login: by features as they register
std::shared_ptr<ISyncService> MakeSyncService();    // of all that were added

// Side by side, one item each; an error of one ends them all, and the loading screen offers to try again.
std::shared_ptr<IStartUpJobs> MakeStartUpJobs(std::vector<std::function<Observable<Unit>()>> jobs);

}  // namespace Vandrel::Shell
