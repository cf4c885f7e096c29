#pragma once

// How a level on a hexagon map begins and ends.
namespace Vandrel::Hex {

using FinishTargetStatus = std::map<std::string, int>;  // of a chained level: how many tiles each task asked for

struct SubLevelStartEvent {  // the map is in sight; what came before it was only made ready
    int PlayerLevel = 0;
};
struct GameFinishedEvent {  // won or lost; only the first one of a level counts
    bool Result = false;
    int StarsCount = 0;
    Hex::FinishTargetStatus FinishTargetStatus;
};
struct GameResignedEvent {};  // the player asks to leave; a popup asks back
struct CloseGameEvent {       // the last popup has gone: the map closes
    bool IsWon = false;
    int StarsCollected = 0;
    Hex::FinishTargetStatus FinishTargetStatus;
};
struct ResetRepositoriesEvent {};  // nothing of the level is needed any more

// The popups about a level's stars: before it and, once it is won, after it.
struct GoalPopUpShowEvent {};
struct GoalPopUpCloseEvent {};

}  // namespace Vandrel::Hex
