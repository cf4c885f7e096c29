#include <gtest/gtest.h>

#include <random>

#include "engine/program.h"
#include "engine/resources.h"
#include "json/value.h"
#include "rescue_rush/gateways.h"
#include "stand_ins/headless.h"

namespace Vandrel::Modes {
namespace {

// Somebody who knows that part of the answers, and never pays for another chance.
struct Guesser {
    double knows;
    std::mt19937 luck{1};

    bool Knows() { return std::bernoulli_distribution(knows)(luck); }
    bool LosesStreak(std::int64_t questions, std::int64_t retries) {
        while (questions > 0 && retries >= 0) (Knows() ? questions : retries)--;
        return questions > 0;
    }
    bool LosesRescue(std::int64_t questions, double time) {
        static const RescueRush::RushConfigGateway rules(nullptr, {});
        std::uniform_real_distribution<double> thinks(2.5, 6.5);
        while (questions > 0) {
            time -= thinks(luck);
            if (time <= 0) return true;
            const bool right = Knows();
            time += right ? rules.CorrectQuestionIncreaseTime().TotalSeconds() : -rules.IncorrectQuestionDecreaseTime().TotalSeconds();
            if (time <= 0) return true;
            questions -= right;
        }
        return false;
    }
};

double PartLost(const JsonValue& table, double knows) {
    Guesser player{knows};
    double lost = 0, played = 0;
    for (int journey = 0; journey < 200; ++journey) {
        for (const JsonValue& map : table.At("maps").Items()) {
            for (const JsonValue& level : map.At("levels").Items()) {
                const std::string& type = level.String("levelType");
                const std::int64_t questions = level.Integer("questionsQty");
                if (type != "Streak" && type != "Topic" && type != "Rescue") continue;
                lost +=
                    type == "Rescue" ? player.LosesRescue(questions, level.Real("time")) : player.LosesStreak(questions, level.Integer("retries"));
                ++played;
            }
        }
    }
    return lost / played;
}

TEST(LevelTable, IsWonMostlyButNotAlways) {
    const Program program(Headless());
    const JsonValue table = JsonValue::ParseWithComments(Resources::Text("Levels/levels.json").Value());
    const double good = PartLost(table, 0.85), fair = PartLost(table, 0.7);
    EXPECT_GT(good, 0.1);
    EXPECT_LT(good, 0.15);
    EXPECT_GT(fair, 0.2);
    EXPECT_LT(fair, 0.3);
}

}  // namespace
}  // namespace Vandrel::Modes
