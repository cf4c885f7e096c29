#pragma once

#include "foundation/json_record.h"
#include "foundation/numbers.h"
#include "hex/coordinates.h"
#include "hex/game_events.h"

// Chained levels: tiles in chains are completed together, and tasks take the place of stars and gate.
namespace Vandrel::Hex {

// "star", "reward", "topic", a category or a hidden item, in lower case. In a level's data the amount is what the task
// asks for; on the bus and in what is stored, what is still missing.
struct TaskDTO {
    int amount = 0;
    std::string type;
    void Fields(JsonFields& f) {
        f("amount", amount)("type", type);
        type = Lowered(type);
    }
    bool operator==(const TaskDTO&) const = default;
};
struct TargetDTO {
    std::vector<TaskDTO> tasks;
    void Fields(JsonFields& f) { f("tasks", tasks); }
    bool operator==(const TargetDTO&) const = default;
};

struct CompleteTileEvent {  // a completed tile that a task may count
    std::string Category;   // as TaskDTO::type
    bool operator==(const CompleteTileEvent&) const = default;
};
struct HexChainedRewardItemColected {  // hidden in a tile that is completed now; it counts at once
    std::string Key;
    bool operator==(const HexChainedRewardItemColected&) const = default;
};
struct HexChainedTaskProgress {
    int CompletedTiles = 0, TilesToCompleteAmount = 0;
    std::string TypeOfTilesToComplete;
    int Missing() const { return TilesToCompleteAmount - CompletedTiles; }
    bool operator==(const HexChainedTaskProgress&) const = default;
};
struct HexChainedTargetCompleted {
    FinishTargetStatus TargetFinishStatus;
};
struct ChainReactionEvent {  // the tile shows now that it is completed
    Hex::Coordinates Coordinates;
};

}  // namespace Vandrel::Hex
