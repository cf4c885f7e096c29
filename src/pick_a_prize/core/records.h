#pragma once

#include "foundation/json_record.h"
#include "streams/time.h"

// A game as the platform tells it.
namespace Vandrel::PickAPrize {

// A prize or a price.
struct Resource {
    std::string Name;  // "coins"
    std::int64_t Quantity = 0;

    bool IsEmpty() const { return Name.empty() && Quantity == 0; }
    bool operator==(const Resource&) const = default;
    void Fields(JsonFields& f);
};

// One for each name, in the order in which they first come.
std::vector<Resource> Flat(const std::vector<Resource>& resources);

struct Stage {
    int Id = 0;  // from 1
    std::string StageType;
    bool IsWinner = false;  // decided before the player picks
    Resource ObtainableReward;
    std::vector<Resource> UnobtainableRewards;  // behind the other gifts

    void Fields(JsonFields& f) {
        f("id", Id)("stageType", StageType)("isWinner", IsWinner)("obtainableReward", ObtainableReward)("unobtainableRewards", UnobtainableRewards);
    }
};

struct Game {
    std::vector<std::string> StageTypes;
    Stage CurrentStage;
    std::vector<Resource> AccumulatedRewards;
    Resource ExtraChancePrice;  // of going on after the cross

    bool IsCompleted() const { return CurrentStage.Id == int(StageTypes.size()); }  // on its last stage
    void Fields(JsonFields& f) {
        f.Whole("stageTypes", StageTypes)("currentStage", CurrentStage)("accumulatedRewards", AccumulatedRewards)("extraChancePrice", ExtraChancePrice);
    }
};

// Whether a game may begin. It counts on by itself.
struct Availability {
    bool IsAvailable = false;
    Resource Price;        // empty while a game is free
    DateTime AvailableOn;  // the next free one

    TimeSpan RemainingTimeToPlay() const;
    bool TimeIsUp() const { return RemainingTimeToPlay() <= TimeSpan::Zero(); }
    bool CanPlay() const { return IsAvailable || TimeIsUp(); }
    bool HasPrice() const { return !Price.IsEmpty(); }
};

// What waits at a stage, shown before the game.
struct FeaturedReward {
    int StageNumber = 0;
    std::string StageType;
    Resource Reward;
    void Fields(JsonFields& f) { f("stageId", StageNumber)("stageType", StageType)("reward", Reward); }
};

// What the board was waiting for when the game was left.
enum class BoardState { Pending = 0, PendingLose = 1 };  // a pick; the answer to the cross
struct LocalBoardState {
    int StageIndex = 0;
    PickAPrize::BoardState BoardState = PickAPrize::BoardState::Pending;
    void Fields(JsonFields& f) { f("StageIndex", StageIndex)("BoardState", BoardState); }
};

}  // namespace Vandrel::PickAPrize
