#include <gtest/gtest.h>

#include "engine/scene.h"
#include "modes/register.h"
#include "rescue_rush/rush_presenter.h"
#include "stand_ins/supply.h"
#include "tests/support/wheel_game.h"

namespace Vandrel::Modes::RescueRush {
namespace {

using Trivia::QuestionPtr;
using Trivia::Supply;

// Shows a second of feedback after each answer, as the screen does.
struct Screen : Handled, IRushView {
    Subject<int> answered;
    Subject<PowerUpId> magic, used;
    Subject<Unit> win, skip;
    std::vector<std::string> options;
    int questions = 0, time = 0, least = 999, refused = 0, unreachable = 0;

    void Say(const char* answer) { answered.OnNext(int(std::find(options.begin(), options.end(), answer) - options.begin())); }

    Observable<int> OnAnswerSelected() override { return answered; }
    Observable<PowerUpId> OnPowerUpSelected() override { return magic; }
    Observable<PowerUpId> OnPowerUpConsumed() override { return used; }
    Observable<Unit> OnAutoWinSelected() override { return win; }
    Observable<Unit> OnSkipButtonSelected() override { return skip; }
    Observable<Unit> ShowQuestion(const std::string&, const std::vector<std::string>& all, int) override {
        return options = all, ++questions, Observable<Unit>::Return({});
    }
    void SetImage(const Sprite&) override {}
    void SetColorBackground(int, bool) override {}
    void SetColorBackgroundCoin(int, bool) override {}
    void HideImage() override {}
    void SetTimer(int left) override { time = left, least = std::min(least, left); }
    void DecreaseTimer(int, int left) override { SetTimer(left); }
    void IncreaseTimer(int, int left) override { SetTimer(left); }
    void SetMaxTimerValueInSeconds(double) override {}
    void UsePowerUp(PowerUpId powerUp) override { used.OnNext(powerUp); }
    void UpdateMagicAnswerCost(int, std::int64_t) override {}
    void Show() override {}
    Observable<Unit> Hide() override { return Observable<Unit>::Return({}); }
    void UpdateCoins(std::int64_t) override {}
    void SetSkipButtonCooldown(TimeSpan) override {}
    void SetCorrectAnswersRequired(int) override {}
    void SetCharacterAndClockByCategory(Trivia::QuestionCategory) override {}
    void ShowCannotAffordPowerUp() override { ++refused; }
    void ShowPowerUpNotPaid() override { ++unreachable; }
    void ShowRushHeaderByMap(int) override {}
    void ShowCharacterForBoss(int, Trivia::QuestionCategory) override {}
    void SetBossMapAndClock(int, Trivia::QuestionCategory) override {}
    void TriggerBossLaughAnimation() override {}
    void TriggerBossAngryAnimation() override {}
    void TriggerBossMoreAngryAnimation() override {}
    void LemmaRefreshAnimation() override {}
    Observable<Unit> ShowIncorrectAnswerFeedback(int) override { return Timer(TimeSpan::FromSeconds(1)); }
    Observable<Unit> ShowCorrectAnswerFeedback(int) override { return Timer(TimeSpan::FromSeconds(1)); }
};

struct Rules : IRushConfig {
    int MagicAnswerPrice() const override { return 25; }
    TimeSpan SkipButtonCooldown() const override { return TimeSpan::FromSeconds(8); }
    TimeSpan IncorrectQuestionDecreaseTime() const override { return TimeSpan::FromSeconds(10); }
    TimeSpan CorrectQuestionIncreaseTime() const override { return TimeSpan::FromSeconds(5); }
    bool IsEasyQuestionForAnotherChanceEnabled() const override { return true; }
};

struct Pocket : IRushUserInventoryService {
    Observable<bool> paid = Observable<bool>::Return(true);
    Observable<bool> CanAffordAndConsume(PowerUpId, const std::string&) override { return paid; }
    Observable<std::int64_t> GetPowerUpStock(PowerUpId) override { return Observable<std::int64_t>::Return(1); }
    Observable<std::int64_t> GetCurrentCoinsAmount() override { return Observable<std::int64_t>::Return(100); }
};

struct Offer : IRushAnotherChancePresenter {
    std::vector<bool> accepts;
    int asked = 0, streak = 0;
    Observable<RushAnotherChanceResult> Show(const QuestionPtr& next, const QuestionPtr&, int currentStreak, int) override {
        streak = currentStreak;
        return Observable<RushAnotherChanceResult>::Return({next, accepts.at(std::size_t(asked++))});
    }
};

struct RescueRushTests : testing::Test {
    MainLoop loop;
    Screen screen;
    std::shared_ptr<Supply> supply = std::make_shared<Supply>();
    std::shared_ptr<Pocket> pocket = std::make_shared<Pocket>();
    std::shared_ptr<Offer> offer = std::make_shared<Offer>();
    std::unique_ptr<RushPresenter> rush;
    std::vector<RushLevelResult> results;
    std::vector<RushQuestionAnswer> answers;
    Lifetime life;

    void Play(double seconds = 30) {
        RushParts parts;
        parts.Questions = supply;
        parts.Inventory = pocket;
        parts.Config = std::make_shared<Rules>();
        parts.AnotherChance = offer;
        parts.GetMap = [] { return 1; };
        parts.IsBoss = [] { return false; };
        rush = std::make_unique<RushPresenter>(Ref<IRushView>(Ref<Screen>(&screen)), parts);
        rush->OnAnswerSent().Subscribe(life, [this](const RushQuestionAnswer& answer) { answers.push_back(answer); });
        rush->Show(5, {Trivia::QuestionCategory::Art, Trivia::QuestionDifficulty::Easiest}, TimeSpan::FromSeconds(seconds))
            .Subscribe(life, [this](const RushLevelResult& result) { results.push_back(result); });
    }
    void Pass(double seconds) { loop.Advance(TimeSpan::FromSeconds(seconds)); }
};

TEST_F(RescueRushTests, FiveRightAnswersWinWhateverHelped) {
    Play();
    Pass(2.5);
    EXPECT_EQ(screen.time, 28);
    screen.Say("no");
    EXPECT_EQ(screen.time, 18);
    Pass(1.1);  // the feedback costs no time
    screen.skip.OnNext();
    EXPECT_EQ(screen.questions, 3);
    screen.magic.OnNext(PowerUpId::MagicAnswer);
    Pass(1.1);
    for (int i = 0; i < 4; ++i) {
        EXPECT_TRUE(results.empty());
        screen.Say("yes");
        Pass(1.1);
    }
    ASSERT_EQ(results.size(), 1u);
    EXPECT_EQ(results[0], (RushLevelResult{.Success = true,
                                           .CorrectAnswers = 5,
                                           .QuestionsAmountToAnswer = 5,
                                           .SkipUsedCount = 1,
                                           .TimeLeft = 42,
                                           .TotalTime = 30,
                                           .TotalQuestionsShown = 7,
                                           .MagicAnswerUsedCount = 1}));
    ASSERT_EQ(answers.size(), 6u);
    EXPECT_TRUE(answers[1].UsedMagicAnswerCurrentAnswer);
    EXPECT_FALSE(answers[2].UsedMagicAnswerCurrentAnswer);
}

TEST_F(RescueRushTests, WhenTheTimeIsUpItGoesOnForAPriceOrIsLost) {
    offer->accepts = {true, false};
    Play();
    screen.Say("yes");
    Pass(1.1);
    Pass(36);
    EXPECT_EQ(offer->asked, 1);
    EXPECT_EQ(offer->streak, 2);
    EXPECT_NEAR(screen.time, 59, 2);
    EXPECT_TRUE(results.empty());
    Pass(62);
    ASSERT_EQ(results.size(), 1u);
    EXPECT_FALSE(results[0].Success);
    EXPECT_EQ(results[0].CorrectAnswers, 1);
    EXPECT_EQ(results[0].TotalTime, 30);
    EXPECT_EQ(screen.time, 0);
}

TEST_F(RescueRushTests, AWrongAnswerThatCostsTheLastSecondsLeadsToTheOffer) {
    offer->accepts = {false};
    Play(8);
    Pass(2);
    screen.Say("no");
    EXPECT_EQ(screen.least, 0) << "never less than nothing";
    Pass(1.1);
    EXPECT_TRUE(results.empty()) << "the fall is seen first";
    Pass(0.9);
    EXPECT_EQ(screen.questions, 1);
    ASSERT_EQ(results.size(), 1u);
    EXPECT_EQ(results[0].TimeLeft, 0);
}

TEST_F(RescueRushTests, TheClockWaitsForTheServer) {
    supply->seconds = 40;
    Play();
    Pass(40.1);
    EXPECT_GE(screen.time, 29);
    screen.skip.OnNext();
    Pass(40.1);
    EXPECT_GE(screen.time, 28);
    pocket->paid = Timer(TimeSpan::FromSeconds(4)).Select([] { return false; });
    screen.magic.OnNext(PowerUpId::MagicAnswer);
    Pass(4.1);
    EXPECT_EQ(screen.refused, 1);
    pocket->paid = Observable<bool>::Never();
    screen.magic.OnNext(PowerUpId::MagicAnswer);
    Pass(5.1);
    EXPECT_EQ(screen.unreachable, 1) << "still waits for a server that doesn't answer";
    EXPECT_GE(screen.time, 28);
    EXPECT_EQ(offer->asked, 0);
}

struct RescueScenes : Roulettes::WheelGame {};

TEST_F(RescueScenes, WhatBelongsToTheStartOfAnEndDoesNotWaitForItsEnd) {
    RegisterRescueRush();
    const auto won = InstantiateAs<IRushIntroAndEndAnimationView>("Views/RushWin", view.As<Component>()->Object()->Parent());
    bool started = false, mayGoOn = false;
    won->Show(Trivia::QuestionCategory::Art).Subscribe(life, [&] { started = true; });
    won->ChangeView().Subscribe(life, [&] { mayGoOn = true; });
    Pass(0.2);
    EXPECT_TRUE(started);
    EXPECT_FALSE(mayGoOn);
    Pass(3);
    EXPECT_TRUE(mayGoOn);
}

}  // namespace
}  // namespace Vandrel::Modes::RescueRush
