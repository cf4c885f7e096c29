#pragma once

#include "foundation/accessor.h"
#include "streams/observable.h"

namespace Vandrel::Board {

// The record of the current visit of a board, for prices and analytics.
class IGameplayTracker {
public:
    virtual ~IGameplayTracker() = default;
    virtual void AddCorrectAnswer() = 0;
    virtual int GetCorrectAnswers() = 0;
    virtual int GetEnterHoles() = 0;
    virtual int GetEnterTeleports() = 0;
    virtual void SetTurnStartingPosition(int startingPosition) = 0;
    virtual int GetCoinsWon() = 0;
    virtual void IncrementCoinsWon(int amount) = 0;
    virtual void SetIsPlayingByCharacter(bool isPlaying) = 0;
    virtual void SetFtueTurn(bool hasFtue) = 0;
    virtual bool GetFtueTurn() = 0;
    virtual bool IsTutorial() = 0;
    virtual void SetTutorial(bool isTutorial) = 0;
    virtual std::string GetBoardId() = 0;
    virtual void SetBoardId(const std::string& boardId) = 0;
    virtual std::string GetGameMode() = 0;
    virtual int GetTrinkets() = 0;
    virtual int GetBoardLevelsAmount() = 0;
    virtual void SetBoardLevelsAmount(int amount) = 0;
    virtual void AddTimesUsedTopicButton(const std::string& type) = 0;
    virtual float GetTimesUsedTopicButton(const std::string& type) = 0;
    virtual void ForgetUsedTopicButtons() = 0;  // a new visit: prices begin anew
    virtual int GetBoardNumber() = 0;
    virtual void SetBoardNumber(int number) = 0;
};

// Reports won levels and their stars to the backend. What doesn't get through is kept on the device, each player's apart,
// and sent again and at the next start, in the order in which the levels were won.
class IFinishLevelService {
public:
    virtual ~IFinishLevelService() = default;
    virtual Observable<Unit> Notify(int currentLevel, int starsCollected) = 0;  // an item once the backend has heard of it
    virtual Observable<Unit> SendWhatIsLeft() = 0;                              // at once; an error when something didn't get through
};

}  // namespace Vandrel::Board

namespace Vandrel::ServiceProvider {
inline constexpr Accessor<Board::IGameplayTracker> GameplayTracker{"ServiceProvider.GameplayTracker"};
}  // namespace Vandrel::ServiceProvider
