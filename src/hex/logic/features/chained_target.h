#pragma once

#include "hex/chained.h"
#include "logic/state/level_in_play.h"
#include "streams/broker.h"

namespace Vandrel::Hex {

// Whether a task counts a tile, or what is hidden in it.
bool IsWantedBy(const TaskDTO& task, const Tile& tile);

// The tasks of a chained level. They are counted on the map itself, so that a level taken up again goes on as it was, and a
// reward that was taken in an earlier game isn't missing in the next one. With the last one the level is won.
class HexChainedTarget {
public:
    HexChainedTarget(std::shared_ptr<LevelInPlay> level, MessageBroker eventBus);
    std::vector<HexChainedTaskProgress> GetProgress() const;  // in the order of the level's file; empty: it has no tasks

private:
    int CompletedFor(const TaskDTO& task) const;  // may be more than it asks for
    void Count(const std::string& type);
    void FinishIfReached();

    std::shared_ptr<LevelInPlay> _level;
    MessageBroker _eventBus;
    bool _reached = false;
    Lifetime _life;
};

}  // namespace Vandrel::Hex
