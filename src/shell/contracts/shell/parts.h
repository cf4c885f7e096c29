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
// Groups of stages one after the other, the stages of a group side by side.
std::shared_ptr<ISyncService> MakeSyncService(std::vector<std::vector<SyncStage>> groups);

// Side by side, one item each; an error of one ends them all, and the loading screen offers to try again.
std::shared_ptr<IStartUpJobs> MakeStartUpJobs(std::vector<std::function<Observable<Unit>()>> jobs);

}  // namespace Vandrel::Shell
