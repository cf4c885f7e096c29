#pragma once

#include "board/level_type.h"
#include "economy/power_up.h"
#include "foundation/analytic_event.h"
#include "trivia/question.h"

namespace Vandrel::Board {

class IGameplayTracker;
enum class ResourceTransactionEvent;

// What the board tells its host, which finds the handler by the id.
class QuendaleEvent : public Event {
public:
    static constexpr const char* FINISH_BOARD = "player_won";
    static constexpr const char* PASS_TURN = "pass_turn";
    static constexpr const char* ERROR = "cart_error";
    static constexpr const char* ENTER_GAME = "gpy_enter_game_tl";
    using Event::Event;
};

// The pawn is through with a board: the host shows its end, then the next one.
class BoardFinishedEvent final : public QuendaleEvent {
public:
    explicit BoardFinishedEvent(const std::string& boardId);
    const std::string BoardId;
};

// It is the opponent's turn.
class PassTurnEvent final : public QuendaleEvent {
public:
    PassTurnEvent(const std::string& matchId, int correctAnswers, const std::string& opponentId, std::int64_t remainingTime);
};

// Something that only a restart can mend, with its cause, if there is one.
class RestartGameException : public std::runtime_error {
public:
    explicit RestartGameException(std::exception_ptr inner);
    const std::exception_ptr InnerException;
};
class CartErrorEvent final : public QuendaleEvent {
public:
    explicit CartErrorEvent(std::exception_ptr exception) : QuendaleEvent(ERROR), Exception(std::move(exception)) {}
    const std::exception_ptr Exception;
};

// Something that the player may try again: the board's screen asks.
class Error final : public Event {
public:
    Error(std::exception_ptr exception, std::string placement, std::function<void()> retryCallback, std::function<void()> leaveCallback = {})
        : RetryCallback(std::move(retryCallback)), LeaveCallback(std::move(leaveCallback)), Exception(std::move(exception)),
          Placement(std::move(placement)) {}
    const std::function<void()> RetryCallback;
    const std::function<void()> LeaveCallback;  // goes on without it; or none
    const std::exception_ptr Exception;  // or none
    const std::string Placement;         // "reward", "question", "board"
};

// A level was won, also one that was won before.
class LevelFinishedEvent final : public Event {
public:
    LevelFinishedEvent(std::string referral, Board::LevelType questionTileType) : Referral(std::move(referral)), LevelType(questionTileType) {}
    const std::string Referral;
    const Board::LevelType LevelType;
};

class QuestionAnsweredEvent final : public Event {
public:
    QuestionAnsweredEvent(bool isCorrect, bool rightAnswerUsed, bool bombUsed, Trivia::QuestionQuery query)
        : IsCorrect(isCorrect), RightAnswerUsed(rightAnswerUsed), BombUsed(bombUsed), Query(std::move(query)) {}
    const bool IsCorrect, RightAnswerUsed, BombUsed;
    const Trivia::QuestionQuery Query;
    const std::string Arena = "mountain";
};
class QuestionRateViewOpenedEvent final : public Event {};
class QuestionRateViewClosedEvent final : public Event {};

class CoinsChangeEvent final : public Event {
public:
    explicit CoinsChangeEvent(std::int64_t coins) : Coins(coins) {}
    const std::int64_t Coins;
};
class CharacterAddedEvent final : public Event {
public:
    explicit CharacterAddedEvent(Trivia::QuestionCategory characterUnlocked) : CharacterUnlocked(characterUnlocked) {}
    const Trivia::QuestionCategory CharacterUnlocked;
};
class ForestMushroomChangedEvent final : public Event {
public:
    explicit ForestMushroomChangedEvent(int mushrooms) : Mushrooms(mushrooms) {}
    const int Mushrooms;
};

// What analytics hears from the board. Builds events and publishes none.
class GameEventProvider {
public:
    struct SentAnswer {
        Board::LevelType LevelType = Board::LevelType::Regular;
        int LevelNumber = 0, BoardNumber = 0;
        bool IsCorrect = false, BombUsed = false, RightAnswerUsed = false;
        std::string QuestionId;
        int StreakProgress = 0, StreakQuantity = 0;
        int TimeLeft = 0;  // seconds
        bool HasImage = false;
        int RetriesLeft = 0;
        float Difficulty = 0;
        Trivia::QuestionQuery Query;
        Maybe<std::string> TileId;  // on a map of hexagons, where no questions follow one another
        bool IsStar = false;        // that tile
    };
    static EventPtr Answer(const SentAnswer& answer);
    static EventPtr TimeOut(LevelType levelType, int levelNumber, int boardNumber);
    static EventPtr RateAnswer(const std::string& type, const std::string& questionId);
    static EventPtr LoadQuestionsError(const std::string& errorType, int httpStatusCode);

    // Levels
    struct FinishedLevel {
        bool HasWon = false;
        Board::LevelType LevelType = Board::LevelType::Regular;
        int LivesLeft = 0, StreakQuantity = 0, LevelNumber = 0, BoardNumber = 0, CorrectAnswers = 0, RetriesLeft = 0;
        int TimeLeft = 0, TotalTime = 0;  // seconds
    };
    static EventPtr EnterGame(IGameplayTracker& gameplayTracker);
    static EventPtr StartLevel(int lives, int streakQuantity, LevelType levelType, int levelId, IGameplayTracker& gameplayTracker,
                               bool fromLevelSelection);
    static EventPtr FinishLevel(const FinishedLevel& level);
    static EventPtr FinishLevelPaP(bool hasWon, LevelType levelType, int livesLeft, int levelId, int boardId);
    static EventPtr RetryLevel(bool isRetried, int levelId, LevelType levelType, int livesLeft, int boardId, int questionsStreak);
    static EventPtr Resign(IGameplayTracker& gameplayTracker, const std::string& levelType, const std::string& levelId, const std::string& placement);
    static EventPtr OutOfLives(int boardId, int levelId);
    static EventPtr RouletteSpinFinished(int boardId, int levelId, const std::string& questionCategory, int reSpins);
    static EventPtr PowerUpUsed(Economy::PowerUpId powerUpId, const std::string& referral, int currentPosition, int boardId,
                                const std::string& questionId, int price);
    static EventPtr ShowTutorial(const std::string& levelType);
    static EventPtr TutorialSkip(int page, const std::string& levelType);
    static EventPtr MissionClaimed(const std::string& missionName, int amount);

    // Boards
    static EventPtr BoardStarter(int levelsQty, int boardId);
    static EventPtr BoardFinish(int levelsQty, int boardId);
    static EventPtr BoardUnlockWith(const std::string& boardId);
    static EventPtr NavigateToChestReward(int price, const std::string& placement, const std::string& gameMode, bool accepted);

    // The offer to go on after a wrong answer
    struct AnotherChance {
        int Price = 0;
        std::string Type;
        Board::LevelType LevelType = Board::LevelType::Regular;
        int LevelNumber = 0;
        std::string QuestionId;
        int TimesPlayedLevel = 0;
        int TimesShown = 0;  // of NavigateToAnotherChance only
    };
    static EventPtr AnotherChanceAccepted(const AnotherChance& offer, IGameplayTracker& gameplayTracker);
    static EventPtr SecondAnotherChanceAccepted(const AnotherChance& offer, IGameplayTracker& gameplayTracker);
    static EventPtr NavigateToAnotherChance(const AnotherChance& offer, IGameplayTracker& gameplayTracker);

    // Sums of a game's transactions; type: "coins", "lives", "powerup"
    using Amounts = std::map<ResourceTransactionEvent, int>;
    static EventPtr EconomyEarn(const Amounts& amountByTransactionEvent, const std::string& type, IGameplayTracker& gameplayTracker);
    static EventPtr EconomySpent(const Amounts& amountByTransactionEvent, const std::string& type, IGameplayTracker& gameplayTracker);

    static EventPtr Error(std::exception_ptr exception) { return std::make_shared<const CartErrorEvent>(std::move(exception)); }

    static std::string ToCategoryType(Trivia::QuestionCategory category);  // throws std::invalid_argument for none
    static std::string ToPowerUpType(Economy::PowerUpId powerUp);
};

}  // namespace Vandrel::Board
