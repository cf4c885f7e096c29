/*
 * Lists the ways in which a stage of a turn can end, as classes that travel as FlowEventPtr out of
 * IGameFlow::Events(). Where the class alone says enough, it is an alias of PlainFlowEvent with a
 * tag of its own; the tag needs no definition, and it makes two aliases unrelated types although
 * the template is empty. The others carry a const payload, set once in the constructor, so that
 * one object can be shared among listeners. IEventFactory stands apart: it builds events for
 * analytics, not endings of stages.
 */
#pragma once

#include "board/flow.h"
#include "foundation/event.h"
#include "trivia/level_question_flow.h"

namespace Vandrel::Board {

// How the stages of a turn end. Most say it all by their class.
template <class Tag>
class PlainFlowEvent final : public IGameFlowEvent {};

// Start of a visit
using UnfinishedSubLevelAvailable = PlainFlowEvent<struct UnfinishedSubLevelAvailableTag>;
using StartedWithIntro = PlainFlowEvent<struct StartedWithIntroTag>;
using StartedWithoutIntroAndAdvance = PlainFlowEvent<struct StartedWithoutIntroAndAdvanceTag>;
using StartedWithoutIntroAndStay = PlainFlowEvent<struct StartedWithoutIntroAndStayTag>;
using IntroPlayed = PlainFlowEvent<struct IntroPlayedTag>;

// Idle board and the way into a level
using StartLevelButtonPressed = PlainFlowEvent<struct StartLevelButtonPressedTag>;
class ReplayTileClicked final : public IGameFlowEvent {
public:
    explicit ReplayTileClicked(int level) : Level(level) {}
    const int Level;
};
using ReplayTileMovementFinished = PlainFlowEvent<struct ReplayTileMovementFinishedTag>;
using ReplayTileMovementRefused = PlainFlowEvent<struct ReplayTileMovementRefusedTag>;  // the pawn stays
using EnoughLives = PlainFlowEvent<struct EnoughLivesTag>;
using NotEnoughLives = PlainFlowEvent<struct NotEnoughLivesTag>;
using LevelCancelled = PlainFlowEvent<struct LevelCancelledTag>;
using PickAPrizeStarted = PlainFlowEvent<struct PickAPrizeStartedTag>;
using EnterHexGameplay = PlainFlowEvent<struct EnterHexGameplayTag>;
using ErrorLoadingSublevel = PlainFlowEvent<struct ErrorLoadingSublevelTag>;

// Ends of levels
class Played final : public IGameFlowEvent {
public:
    explicit Played(const Trivia::LevelResult& result) : Result(result) {}
    // Held by value, so the event does not depend on how long the result it was built from lives.
    const Trivia::LevelResult Result;
};
class LevelWon final : public IGameFlowEvent {
public:
    // Played, LevelWon and GameFinishedLosing carry the same payload but share no base below
    // IGameFlowEvent, so whoever listens for one class does not hear the other two.
    explicit LevelWon(const Trivia::LevelResult& result) : Result(result) {}
    const Trivia::LevelResult Result;
};
class GameFinishedLosing final : public IGameFlowEvent {
public:
    explicit GameFinishedLosing(const Trivia::LevelResult& result) : Result(result) {}
    const Trivia::LevelResult Result;
};
class LevelLost final : public IGameFlowEvent {
public:
    // Without an argument the player does not try again; LevelLost(12) asks for level 12 once
    // more. Test Again before reading a level from it.
    explicit LevelLost(Maybe<int> again = Nothing) : Again(again) {}
    const Maybe<int> Again;  // the level, if the player wants to try it once more
};
// A pick-a-prize level is through, also for who only had a look.
class LevelFinished final : public IGameFlowEvent {
public:
    explicit LevelFinished(bool hasPlayed) : HasPlayed(hasPlayed) {}
    const bool HasPlayed;
};
using LevelResignedWithInterstitial = PlainFlowEvent<struct LevelResignedWithInterstitialTag>;
using LevelResignedWithoutInterstitial = PlainFlowEvent<struct LevelResignedWithoutInterstitialTag>;
using QuestionFlowFinished = PlainFlowEvent<struct QuestionFlowFinishedTag>;
using NonQuestionFlowFinished = PlainFlowEvent<struct NonQuestionFlowFinishedTag>;

// After a level
class InterstitialShownEvent : public IGameFlowEvent {};
// This and the next two derive from InterstitialShownEvent, so a listener can match the base for
// all three or a single class for one outcome.
class InterstitialShownAfterDefeat final : public InterstitialShownEvent {};
class InterstitialShownWithReward final : public InterstitialShownEvent {};
class InterstitialShownWithoutReward final : public InterstitialShownEvent {};
using RewardCompleted = PlainFlowEvent<struct RewardCompletedTag>;
using RewardCompletedWithVideo = PlainFlowEvent<struct RewardCompletedWithVideoTag>;
using AppRaterShown = PlainFlowEvent<struct AppRaterShownTag>;
using AppRaterNotShown = PlainFlowEvent<struct AppRaterNotShownTag>;
using GameLoopStarted = PlainFlowEvent<struct GameLoopStartedTag>;
using TrophyFlowFinished = PlainFlowEvent<struct TrophyFlowFinishedTag>;
using MissionShown = PlainFlowEvent<struct MissionShownTag>;
using PaywallVerificationFinished = PlainFlowEvent<struct PaywallVerificationFinishedTag>;
using CompleteMovementAndContinue = PlainFlowEvent<struct CompleteMovementAndContinueTag>;
using CompleteMovementAndStay = PlainFlowEvent<struct CompleteMovementAndStayTag>;

// Builds what analytics hears of levels; publishes nothing itself.
class IEventFactory {
public:
    virtual ~IEventFactory() = default;
    // Five neighbouring ints end this list, and the compiler does not notice two that are swapped:
    // keep to number, lives, retries, time left, total time.
    virtual EventPtr FinishLevel(const Trivia::LevelResult& result, LevelType levelType, int questionNumber, int livesLeft, int retriesLeft,
                                 int timeLeft, int totalTime) = 0;
    virtual EventPtr FinishLevel(const Trivia::LevelResult& result, LevelType levelType) = 0;  // of pick-a-prize levels
    virtual EventPtr StartLevel(int questionNumber, LevelType levelType, bool fromLevelSelection) = 0;
    // Here livesLeft comes before questionNumber, the other way round than in FinishLevel.
    virtual EventPtr RetryLevel(bool isRetried, LevelType levelType, int livesLeft, int questionNumber) = 0;
};

}  // namespace Vandrel::Board
