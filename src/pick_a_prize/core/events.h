#pragma once

#include "core/records.h"
#include "streams/broker.h"

// What the parts of the stall tell one another, and whoever keeps it (app/wrapper.h).
namespace Vandrel::PickAPrize {

template <class E>
void Publish(const E& event) {
    MessageBroker::Default().Publish(event);
}
template <class E>
Observable<E> Receive() {
    return MessageBroker::Default().Receive<E>();
}

// Something couldn't be done. The visit ends once the player has read so.
struct GameFailed {
    std::exception_ptr Error;
};

// The screen
struct ScreenOpened {};
struct Exit {};  // the player leaves, or the game is over
struct LobbyViewToggleRequested {
    bool IsEnabled;
};
struct GameViewToggleRequested {
    bool IsEnabled;
};
struct HelpPopUpViewToggleRequested {
    bool IsEnabled;
};
struct BadLuckPopUpViewToggleRequested {
    bool IsEnabled;
};
struct RewardsPopUpViewToggleRequested {
    bool IsEnabled;
};
struct ResignPopUpViewToggleRequested {
    bool IsEnabled;
    bool IsResuming = false;
};

// Before the game
struct AttemptPayed {
    Resource Price;
};
struct LobbyPlayButtonClicked {  // and the game has begun
    bool IsFree;
};

// A stage, in this order
struct StageReached {
    std::string StageType;
    int StageNumber;
};
struct CardsDealt {};  // and can be touched
struct CardPicked {
    int CardIndex;
};
struct WinCardShown {};
struct StageAdvanced {};     // to the next one, or
struct FinishWinnerGame {};  // that was the last

// After the cross
struct UnlockStage {
    bool IsSuccessful;  // paid for; else the player gives up
    Resource Cost;
};
struct Retry {
    int StageId;
    std::string StageType;
    Resource Cost;
};
struct ExitOnRetry {
    int StageId;
    std::string StageType;
    int TotalStages, TotalRetries;
};
struct NotEnoughResourcesToUnlockStage {};
struct BadLuckExit {};

// Home with the prizes
struct CollectedRewards {
    std::vector<Resource> Resources;
    int TotalStages, TotalRetries;
    int StageId;
    std::string StageType;
};
struct PickAPrizeRewardPopUpClosed {};

}  // namespace Vandrel::PickAPrize
