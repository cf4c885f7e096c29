#pragma once

#include "shell/session.h"

namespace Vandrel::Shell {

// One thing that is loaded for the player.
struct SyncStage {
    std::string name;
    std::function<Observable<Unit>()> run;  // called at each subscription
    // Without it the player can't play. Any other stage that fails, or takes too long, is logged and passed over.
    bool required = false;
};

// Runs groups of stages one after the other, the stages of a group side by side.
class SyncService final : public ISyncService {
public:
    explicit SyncService(std::vector<std::vector<SyncStage>> groups) : _groups(std::move(groups)) {}
    Observable<Unit> Synchronize() override;
    int Count() override;

private:
    std::vector<std::vector<SyncStage>> _groups;
};

}  // namespace Vandrel::Shell
