#pragma once

#include "shell/parts.h"

namespace Vandrel::Shell {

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
