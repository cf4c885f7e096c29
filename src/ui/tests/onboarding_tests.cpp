#include <gtest/gtest.h>

#include "backend/overrideable_game_settings.h"
#include "onboarding/onboardings.h"
#include "shell/messages.h"
#include "stand_ins/headless.h"
#include "stand_ins/identity.h"

namespace Vandrel::Ui {
namespace {

class FirstStepsOfAPlayer : public testing::Test {
protected:
    FirstStepsOfAPlayer() {
        settings->OverrideFeature("onboarding_enabled", "true");
        Restart();
    }
    void Restart() {
        steps.reset();
        bus = MessageBroker();
        steps = std::make_shared<Onboardings>(std::make_shared<UserPlayerPrefsRepository>(player), settings, bus);
        bus.Receive<OnboardingStartStepEvent>().Subscribe(
            life, [this](const OnboardingStartStepEvent& step) { seen = step.ConfigName + "/" + step.StepName; });
        bus.Receive<OnboardingEndStepEvent>().Subscribe(life, [this] {
            seen.clear();
            bus.Publish(OnboardingTooltipClosedEvent());
        });
        steps->RegisterSteps(
            {{"walk", {{"one", open, tap}, {"two", tap, read}, {"three", bus.Receive<OnboardingTooltipClosedEvent>().AsUnit(), tap}}, left},
             {"star", {{"one", tap, read}}, left}});
    }

    Program program{Headless()};
    std::shared_ptr<OverrideableGameSettings> settings = std::make_shared<OverrideableGameSettings>(nullptr);
    std::shared_ptr<Somebody> player = std::make_shared<Somebody>("ana");
    MessageBroker bus;
    std::shared_ptr<Onboardings> steps;
    Subject<Unit> open, tap, read, left;
    std::string seen;
    Lifetime life;
};

TEST_F(FirstStepsOfAPlayer, AreToldOneByOneAndNeverAgain) {
    open.OnNext();
    EXPECT_EQ(seen, "walk/one");
    EXPECT_TRUE(steps->Shows("walk", "one"));
    open.OnNext();
    tap.OnNext();
    EXPECT_EQ(seen, "") << "what ends a line doesn't begin the next one, nor another onboarding";
    tap.OnNext();
    EXPECT_EQ(seen, "walk/two");
    read.OnNext();
    EXPECT_EQ(seen, "walk/three") << "begins with the going of the one before";
    tap.OnNext();
    EXPECT_EQ(seen, "");
    open.OnNext();
    EXPECT_EQ(seen, "");
    tap.OnNext();
    EXPECT_EQ(seen, "star/one") << "its turn has come";
}

TEST_F(FirstStepsOfAPlayer, LeaveNothingBehindWhenTheyAreCutShort) {
    struct Case {
        const char* how;
        std::function<void()> cut;
    };
    const Case cases[] = {{"the level is left", [this] { left.OnNext(); }},
                          {"skipped", [this] { bus.Publish(SkipOnboardingEvent()); }},
                          {"loaded anew", [this] { bus.Publish(Shell::PlayerReadyEvent()); }},
                          {"killed", [this] { Restart(), seen.clear(); }}};
    for (const Case& one : cases) {
        player->id = one.how;  // each player has first steps of their own
        open.OnNext();
        ASSERT_EQ(seen, "walk/one") << one.how;
        one.cut();
        EXPECT_EQ(seen, "") << one.how;
        open.OnNext();
        EXPECT_EQ(seen, "") << one.how << ", and told again";
    }
    settings->OverrideFeature("onboarding_enabled", "false");
    player->id = "somebody new";
    open.OnNext();
    EXPECT_EQ(seen, "");
}

}  // namespace
}  // namespace Vandrel::Ui
