/*
 * Turns what happens in play into events for analytics: a builder lays out its arguments as named
 * parameters and wraps them in an AnalyticEvent or a QuendaleEvent. Nothing is published or
 * remembered here; the caller gets the pointer and passes it on. Most builders end in Gameplay(),
 * the offers of another chance share ParametersOf(), and the two economy events read their amounts
 * through Sums. Where a tracker is passed, it is asked during the call, so an event has to be
 * built while the tracker still describes the right board.
 */
#include "board/game_events.h"

#include "board/tracker.h"
#include "board/transactions.h"
#include "foundation/event_parameters.h"
#include "streams/observable.h"

namespace Vandrel::Board {
namespace {

// Takes the parameters by value and moves them on, so a builder that filled a map of its own hands
// it over with std::move instead of copying it.
EventPtr Gameplay(const char* id, EventParameters parameters) {
    return AnalyticEvent::With(AnalyticType::Gameplay, id, false, std::move(parameters));
}

// A null pointer gives an empty text and never reaches TextOf, so a RestartGameException can be
// made without a cause.
std::string MessageOf(const std::exception_ptr& error) { return error ? TextOf(error) : ""; }

// Only the board number comes from the tracker; the rest is the offer's. The level_id joins level
// and times played, so level 12 played 3 times gives "12-3", while level_number stays the plain
// 12.
EventParameters ParametersOf(const GameEventProvider::AnotherChance& offer, IGameplayTracker& tracker) {
    return {{"amount", offer.Price},
            {"board_id", tracker.GetBoardNumber()},
            {"type", offer.Type},
            {"level_type", NameOf(offer.LevelType)},
            {"times_played", offer.TimesPlayedLevel},
            {"level_id", std::to_string(offer.LevelNumber) + "-" + std::to_string(offer.TimesPlayedLevel)},
            {"level_number", offer.LevelNumber},
            {"question_id", offer.QuestionId}};
}

// Holds a reference to the caller's map, not a copy, so it must not outlive the call that made it.
struct Sums {
    const GameEventProvider::Amounts& amounts;
    // An event that did not occur counts as 0. The map is const, so find is used where operator[]
    // would have to insert.
    int Of(ResourceTransactionEvent event) const {
        const auto found = amounts.find(event);
        return found == amounts.end() ? 0 : found->second;
    }
    // Adds up every entry, whatever its event: 10 for CorrectAnswer and 100 for PurchaseCoins make
    // 110. An empty map gives 0.
    int All() const {
        int sum = 0;
        for (const auto& [event, amount] : amounts) sum += amount;
        return sum;
    }
};

}  // namespace

// The id is both a parameter and a field, so a listener that has this class can read it without
// searching the parameters.
BoardFinishedEvent::BoardFinishedEvent(const std::string& boardId) : QuendaleEvent(FINISH_BOARD, {{"boardId", boardId}}), BoardId(boardId) {}

PassTurnEvent::PassTurnEvent(const std::string& matchId, int correctAnswers, const std::string& opponentId, std::int64_t remainingTime)
    : QuendaleEvent(PASS_TURN, {{"matchId", matchId},
                                {"opponentId", opponentId},
                                {"botPlayRemainingTime", remainingTime},
                                {"tid", "your_turn"},
                                {"correct_answers", correctAnswers}}) {}

// The base is initialised before the member, so the message is read from inner before inner is
// moved away. The cause itself stays available in InnerException.
RestartGameException::RestartGameException(std::exception_ptr inner) : std::runtime_error(MessageOf(inner)), InnerException(std::move(inner)) {}

std::string GameEventProvider::ToCategoryType(Trivia::QuestionCategory category) {
    // None has no name in analytics, so it throws here, and Answer throws with it when a question
    // without a topic has this category.
    if (category == Trivia::QuestionCategory::None) throw std::invalid_argument("Invalid question category tracking type");
    std::string name = Trivia::NameOf(category);
    // Shifts the first letter from upper to lower case: 'S' lies 18 after 'A' and becomes 's', 18
    // after 'a'. This needs a name that starts with A to Z; later capitals stay as they are.
    name[0] = static_cast<char>(name[0] - 'A' + 'a');
    return name;
}

// Only these two power-ups have a tracking name, and MagicAnswer goes by another one there. A new
// power-up needs a line here, or PowerUpUsed throws for it.
std::string GameEventProvider::ToPowerUpType(Economy::PowerUpId powerUp) {
    if (powerUp == Economy::PowerUpId::Bomb) return "bomb";
    if (powerUp == Economy::PowerUpId::MagicAnswer) return "right_answer";
    throw std::invalid_argument("Invalid power up tracking type");
}

EventPtr GameEventProvider::Answer(const SentAnswer& a) {
    EventParameters parameters{{"level_type", NameOf(a.LevelType)},
                               {"level_number", a.LevelNumber},
                               {"board_id", a.BoardNumber},
                               {"is_correct", a.IsCorrect},
                               {"is_bomb_used", a.BombUsed},
                               {"question_id", a.QuestionId},
                               {"is_right_answer_used", a.RightAnswerUsed},
                               {"time_left", a.TimeLeft},
                               {"has_image", a.HasImage},
                               {"retries_left", a.RetriesLeft},
                               {"difficulty", a.Difficulty}};
    // An answer belongs either to a tile or to a streak. Exactly one of the two pairs of
    // parameters is sent, so a receiver can tell them apart by which keys are present.
    if (a.TileId) {
        parameters["tile_id"] = *a.TileId;
        parameters["is_star"] = a.IsStar;
    } else {
        parameters["streak_progress"] = a.StreakProgress;
        parameters["streak_qty"] = a.StreakQuantity;
    }
    // A topic question skips ToCategoryType, so its category may be None without an exception.
    if (a.Query.IsTopic) parameters["topic"] = a.Query.Topic;
    else parameters["category"] = ToCategoryType(a.Query.Category);
    return Gameplay("answer_sent", std::move(parameters));
}

EventPtr GameEventProvider::TimeOut(LevelType levelType, int levelNumber, int boardNumber) {
    // For the two hex types the number goes out as level_id, otherwise as level_number: 7 is
    // level_id 7 for HexLevel. It is a number here, not the joined text that ParametersOf makes.
    const bool isMap = levelType == LevelType::HexLevel || levelType == LevelType::HexChained;
    return Gameplay("time_out", {{"level_type", NameOf(levelType)}, {isMap ? "level_id" : "level_number", levelNumber}, {"board_id", boardNumber}});
}
EventPtr GameEventProvider::RateAnswer(const std::string& type, const std::string& questionId) {
    return Gameplay("rate_answer", {{"type", type}, {"questionid", questionId}});
}
EventPtr GameEventProvider::LoadQuestionsError(const std::string& errorType, int httpStatusCode) {
    return AnalyticEvent::With(AnalyticType::Error, "load_questions", false, {{"type", errorType}, {"http_status_code", httpStatusCode}});
}

EventPtr GameEventProvider::EnterGame(IGameplayTracker& tracker) {
    // EventParameters is spelled out because make_shared cannot deduce a type from a bare braced
    // list.
    return std::make_shared<const QuendaleEvent>(QuendaleEvent::ENTER_GAME,
                                                 EventParameters{{"is_tutorial", tracker.IsTutorial()}, {"board_id", tracker.GetBoardNumber()}});
}
EventPtr GameEventProvider::StartLevel(int lives, int streakQuantity, LevelType levelType, int levelId, IGameplayTracker& tracker,
                                       bool fromLevelSelection) {
    // opening_tile holds a word, not a number: without level selection it is the literal text
    // "level_number".
    return Gameplay("start_level", {{"level_type", NameOf(levelType)},
                                    {"lives_left", lives},
                                    {"streak_qty", streakQuantity},
                                    {"level_number", levelId},
                                    {"board_id", tracker.GetBoardNumber()},
                                    {"opening_tile", fromLevelSelection ? "Pemrick" : "level_number"}});
}
// All values come from the struct and no tracker is asked, so the event describes the level as the
// caller recorded it.
EventPtr GameEventProvider::FinishLevel(const FinishedLevel& l) {
    return Gameplay("level_finish", {{"has_won", l.HasWon},
                                     {"level_type", NameOf(l.LevelType)},
                                     {"lives_left", l.LivesLeft},
                                     {"streak_qty", l.StreakQuantity},
                                     {"level_number", l.LevelNumber},
                                     {"board_id", l.BoardNumber},
                                     {"correct_answers", l.CorrectAnswers},
                                     {"retries_left", l.RetriesLeft},
                                     {"time_left", l.TimeLeft},
                                     {"total_time", l.TotalTime}});
}
// Shares the id "level_finish" with FinishLevel but leaves out streak, correct answers, retries
// and both times, so a receiver cannot count on those keys.
EventPtr GameEventProvider::FinishLevelPaP(bool hasWon, LevelType levelType, int livesLeft, int levelId, int boardId) {
    return Gameplay(
        "level_finish",
        {{"has_won", hasWon}, {"level_type", NameOf(levelType)}, {"lives_left", livesLeft}, {"level_number", levelId}, {"board_id", boardId}});
}
// One event covers both answers to the popup; only "retry" tells them apart.
EventPtr GameEventProvider::RetryLevel(bool isRetried, int levelId, LevelType levelType, int livesLeft, int boardId, int questionsStreak) {
    return Gameplay("lose_popup", {{"retry", isRetried},
                                   {"level_number", levelId},
                                   {"level_type", NameOf(levelType)},
                                   {"lives_left", livesLeft},
                                   {"board_id", boardId},
                                   {"streak_qty", questionsStreak}});
}
// The level arrives as text and level_number is sent as text, unlike the int in StartLevel. The
// level type is likewise already a name, so NameOf is not applied.
EventPtr GameEventProvider::Resign(IGameplayTracker& tracker, const std::string& levelType, const std::string& levelId,
                                   const std::string& placement) {
    return Gameplay("resign_level",
                    {{"level_type", levelType}, {"level_number", levelId}, {"board_id", tracker.GetBoardNumber()}, {"placement", placement}});
}
EventPtr GameEventProvider::OutOfLives(int boardId, int levelId) {
    return Gameplay("out_of_lives", {{"board_id", boardId}, {"level_number", levelId}});
}
EventPtr GameEventProvider::RouletteSpinFinished(int boardId, int levelId, const std::string& questionCategory, int reSpins) {
    return Gameplay("spin_roulette", {{"board_id", boardId}, {"level_number", levelId}, {"category", questionCategory}, {"re_spins", reSpins}});
}
// The referral is sent as level_type and the price as coins. A power-up unknown to ToPowerUpType
// throws before there is an event.
EventPtr GameEventProvider::PowerUpUsed(Economy::PowerUpId powerUpId, const std::string& referral, int currentPosition, int boardId,
                                        const std::string& questionId, int price) {
    return Gameplay("powerup_spent", {{"coins", price},
                                      {"level_type", referral},
                                      {"level_number", currentPosition},
                                      {"board_id", boardId},
                                      {"powerup_type", ToPowerUpType(powerUpId)},
                                      {"question_id", questionId}});
}
EventPtr GameEventProvider::ShowTutorial(const std::string& levelType) { return Gameplay("show_tutorial", {{"level_type", levelType}}); }
EventPtr GameEventProvider::TutorialSkip(int page, const std::string& levelType) {
    return Gameplay("close_tutorial", {{"level_type", levelType}, {"page", page}});
}
EventPtr GameEventProvider::MissionClaimed(const std::string& missionName, int amount) {
    // The amount is sent as text: 25 medals become "25".
    return Gameplay("mis_collect", {{"medals_earned", std::to_string(amount)}, {"mission", missionName}});
}

EventPtr GameEventProvider::BoardStarter(int levelsQty, int boardId) {
    return Gameplay("board_started", {{"board_id", boardId}, {"levels_qty", levelsQty}});
}
EventPtr GameEventProvider::BoardFinish(int levelsQty, int boardId) {
    return Gameplay("board_finish", {{"board_id", boardId}, {"levels_qty", levelsQty}});
}
// Here board_id is the board's text id, while BoardStarter and BoardFinish send its number under
// the same key.
EventPtr GameEventProvider::BoardUnlockWith(const std::string& boardId) {
    return AnalyticEvent::With(AnalyticType::Navigation, "board_unlock", false, {{"board_id", boardId}});
}
EventPtr GameEventProvider::NavigateToChestReward(int price, const std::string& placement, const std::string& gameMode, bool accepted) {
    return AnalyticEvent::With(AnalyticType::Navigation, "chest_shown", false,
                               {{"amount", price}, {"game_mode", gameMode}, {"placement", placement}, {"accept", accepted}});
}

EventPtr GameEventProvider::AnotherChanceAccepted(const AnotherChance& offer, IGameplayTracker& tracker) {
    return AnalyticEvent::With(AnalyticType::Conversion, "get_another_chance", false, ParametersOf(offer, tracker));
}
// Differs from the first acceptance by its id alone; a key added in ParametersOf reaches both of
// them and the offer's own event.
EventPtr GameEventProvider::SecondAnotherChanceAccepted(const AnotherChance& offer, IGameplayTracker& tracker) {
    return AnalyticEvent::With(AnalyticType::Conversion, "get_second_another_chance", false, ParametersOf(offer, tracker));
}
EventPtr GameEventProvider::NavigateToAnotherChance(const AnotherChance& offer, IGameplayTracker& tracker) {
    EventParameters parameters = ParametersOf(offer, tracker);
    parameters["times_shown"] = offer.TimesShown;
    return Gameplay("another_chance", std::move(parameters));
}

EventPtr GameEventProvider::EconomyEarn(const Amounts& amounts, const std::string& type, IGameplayTracker& tracker) {
    using E = ResourceTransactionEvent;
    const Sums sums{amounts};
    // The amount covers the whole map, also entries that the branches below do not list. A type
    // that matches no branch sends just these three parameters and no referral.
    EventParameters parameters{{"game_mode", tracker.GetGameMode()}, {"amount", sums.All()}, {"type", type}};
    if (type == "powerup") {
        parameters["referral"] = "minishop";
        parameters["purchaseBomb"] = sums.Of(E::PurchaseBomb);
        parameters["purchaseMagicAnswer"] = sums.Of(E::PurchaseMagicAnswer);
    } else if (type == "coins") {
        const bool onTheBoard = sums.Of(E::PassOverTileWithCoin) + sums.Of(E::CorrectAnswer) >= 1;
        // Without bought coins it is "gameplay", whatever else was earned. With 100 bought and 10
        // for a correct answer it is "gameplay_minishop", with the 100 alone "minishop".
        parameters["referral"] = sums.Of(E::PurchaseCoins) < 1 ? "gameplay" : onTheBoard ? "gameplay_minishop" : "minishop";
        parameters["overCoinTile"] = sums.Of(E::PassOverTileWithCoin);
        parameters["correctAnswer"] = sums.Of(E::CorrectAnswer);
        parameters["purchaseCoins"] = sums.Of(E::PurchaseCoins);
    } else if (type == "lives") {
        parameters["referral"] = "minishop";
        parameters["purchaseLives"] = sums.Of(E::PurchaseLives);
    }
    return std::make_shared<const QuendaleEvent>("ecn_currency_earned", std::move(parameters));
}
EventPtr GameEventProvider::EconomySpent(const Amounts& amounts, const std::string& type, IGameplayTracker& tracker) {
    using E = ResourceTransactionEvent;
    const Sums sums{amounts};
    EventParameters parameters{{"game_mode", tracker.GetGameMode()}, {"amount", sums.All()}, {"type", type}, {"referral", "gameplay"}};
    // Here power-ups themselves are used up. Any other type, not just coins, takes the second
    // branch, which lists what was paid for another chance and for power-ups.
    if (type == "powerup") {
        parameters["useBomb"] = sums.Of(E::UseBomb);
        parameters["useMagicAnswer"] = sums.Of(E::UseMagicAnswer);
    } else {
        parameters["payAnotherChance"] = sums.Of(E::PayAnotherChance);
        parameters["payBomb"] = sums.Of(E::PayBomb);
        parameters["payMagicAnswer"] = sums.Of(E::PayMagicAnswer);
    }
    return std::make_shared<const QuendaleEvent>("ecn_currency_spent", std::move(parameters));
}

}  // namespace Vandrel::Board
