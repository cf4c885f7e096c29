#pragma once

#include "streams/maybe.h"
#include "streams/time.h"
#include "trivia/question.h"

namespace Vandrel {
class JsonFields;
}

// The daily trial: five doors, and behind each a code of gems. A gem stands for a category of questions.
namespace Vandrel::Modes::TempleTrial {

using Trivia::QuestionCategory;
using Row = std::vector<QuestionCategory>;  // gems from left to right

enum class LevelState { Default = 0, Unlock = 1, Lock = 2, Complete = 3, Retry = 4 };  // Retry: lost, and not yet open again
enum class PayLevelAction { Invalid = 0, Coins = 1, Video = 2, Close = 3, Timeout = 4 };

// One of the day's doors.
struct Level {
    int LevelId = 0;  // from 0
    int CodeLength = 4;
    LevelState State = LevelState::Lock;
    int SecondChancePrice = 0;
    Maybe<DateTime> ExpirationDate;  // UTC; of a lost one: when it opens again by itself
    bool VideoRewardAvailable = true;
    int Reward = 0;

    TimeSpan GetCooldownToPlay() const;
    void Fields(JsonFields& f);
};

// One gem of a sent row after its question.
struct AnswerResult {
    QuestionCategory Category = QuestionCategory::None;
    bool IsCorrectAnswer = false;
    bool operator==(const AnswerResult&) const = default;
};

// All prices, rewards and times of the mode.
struct TempleTrialConfiguration {
    std::vector<int> LevelRewards{50, 100, 150, 200, 250};
    int PriceSecondChance = 500;  // within a game; twice as much each further time
    int UnlockLevelPrice = 500;
    int PriceRevealPowerUp = 750;
    int PricePowerUpBomb = 250;
    int PricePowerUpMagicAnswer = 400;
    int PenaltyForLosingLevelInSeconds = 1800;
    int QuestionTimeInSeconds = 20;
    bool IsFtueEnabled = true;  // whether anybody is new here
    bool IsUsingMiniShop = false;
    bool AsksNoMoreThanADoorPays = false;
    int PriceFor(const Level& level, int price) const { return AsksNoMoreThanADoorPays ? std::min(price, level.Reward) : price; }
};

inline constexpr int RowsOfBoard = 5;
inline constexpr int LongestCode = 8;

}  // namespace Vandrel::Modes::TempleTrial
