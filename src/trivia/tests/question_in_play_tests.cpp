#include <gtest/gtest.h>

#include "streams/scheduler.h"
#include "trivia/question_in_play.h"

namespace Vandrel::Trivia {
namespace {

struct InPlay : testing::Test {
    MainLoop loop;
    QuestionInPlay play;
    Lifetime life;

    void Ask(const std::vector<std::string>& wrong) {
        const QuestionPtr question = std::make_shared<Question>(std::string("q"), std::string("yes"), TriviaClue{"?"}, TriviaMetaData{"en", wrong, 0},
                                                                std::string("normal"), Maybe<std::string>());
        play.Ask(question, question->Shuffle());
    }
    void Pass(double seconds) { loop.Advance(TimeSpan::FromSeconds(seconds)); }
};

TEST_F(InPlay, ABombLeavesTheRightAnswerHoweverManyWrongOnesThereAre) {
    for (const int wrong : {1, 3, 7})
        for (int times = 0; times < 20; ++times) {
            Ask(std::vector<std::string>(std::size_t(wrong), "no"));
            ASSERT_LE(play.Options().size(), 4u) << "a screen shows no more";
            ASSERT_GE(play.RightOption(), 0);
            const std::vector<int> taken = play.TakenByBomb();
            ASSERT_EQ(taken.size(), std::min(2u, unsigned(wrong)));
            ASSERT_EQ(std::count(taken.begin(), taken.end(), play.RightOption()), 0);
        }
}

TEST_F(InPlay, TheTimeRunsOnlyWhileAnAnswerCounts) {
    TimeSpan left;
    play.RunTime(TimeSpan::FromSeconds(20)).Subscribe(life, [&](TimeSpan now) { left = now; });
    Ask({"no"});
    Pass(30);
    play.Open();
    Pass(3);
    std::vector<Payment> payments;
    play.Pay(Economy::PowerUpId::Bomb, Observable<bool>::Never()).Subscribe(life, [&](Payment payment) { payments.push_back(payment); });
    EXPECT_FALSE(play.IsOpen());
    Pass(5);
    EXPECT_EQ(payments, std::vector{Payment::Failed}) << "nobody waits for ever";
    EXPECT_TRUE(play.MayUse(Economy::PowerUpId::Bomb)) << "and may try again";
    Pass(2);
    EXPECT_NEAR(left.TotalSeconds(), 15, 0.2);
    Ask({"no"});  // the next one has what is left
    Pass(30);
    play.Open();
    Pass(5);
    EXPECT_NEAR(left.TotalSeconds(), 10, 0.2);
}

TEST_F(InPlay, EachPowerUpIsUsedOnceAQuestion) {
    using Economy::PowerUpId;
    for (int question = 0; question < 2; ++question) {
        Ask({"no", "never"});
        play.Open();
        EXPECT_TRUE(play.MayUse(PowerUpId::Bomb));
        play.Pay(PowerUpId::Bomb, Observable<bool>::Return(true)).Subscribe(life);
        EXPECT_FALSE(play.MayUse(PowerUpId::Bomb));
        EXPECT_TRUE(play.MayUse(PowerUpId::MagicAnswer));
    }
}

}  // namespace
}  // namespace Vandrel::Trivia
