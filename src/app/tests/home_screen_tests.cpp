/*
 * Plays one long session on the home screen, mostly through tour steps, and checks which view is
 * in front and how often a notice opens. The parts build on each other: the first leaves a guest
 * on the board, and later ones rely on the levels finished and settings overridden before them.
 */
#include <gtest/gtest.h>

#include "backend/accessors.h"
#include "backend/overrideable_game_settings.h"
#include "board/at_rest.h"
#include "engine/tour.h"
#include "shell/global_objects.h"
#include "stand_ins/headless.h"
#include "start.h"
#include "streams/scheduler.h"
#include "ui/home.h"

namespace Vandrel {
namespace {

TEST(HomeScreen, StaysWholeBeneathWhatOpensOverIt) {
    Program program(Headless());
    StartGame();
    AddTourCommands();
    // Runs tour steps, advancing the program by 50 ms at a time. An empty answer from the tour
    // means that no step failed.
    const auto play = [&](const std::string& steps) {
        const Tour::Stage stage{[&] { program.Advance(TimeSpan::FromMilliseconds(50)); }, [&](const std::string& path) { program.Shoot(path); },
                                [](int) {}};
        EXPECT_EQ(Tour::Play("steps", steps, {}, stage), "");
    };
    const auto inFront = [] { return Shell::UnityGlobalObjectsProvider::GetMainNavigator()->CurrentView(); };
    play("setting cmp_enabled false\nstart\ntap \"Play as guest\"\ntap \"Skip\"\nsee \"Level 1\"\ncheat 1\nsee \"Journey\"");

    // Static, so that the callback handed to the service counts without a reference into this
    // function's stack.
    static int opened = 0;
    ServiceProvider::AtRest()->Add(
        Board::Unasked::Notice, [] { return true; }, [] { ++opened; });
    play("tap \"Settings\"\nwait 4");
    EXPECT_EQ(opened, 0) << "over the settings";
    play("back\nwait 4");
    EXPECT_EQ(opened, 1);
    play("wait 4");
    EXPECT_EQ(opened, 1) << "once for each rest";
    play("away 10m\nwait 4");
    EXPECT_EQ(opened, 2) << "who comes back to the game finds the board at rest anew";
    // Unlike "away" above, nothing tells the game that it was left; only the clock jumps, and the
    // key press is the first sign of the player.
    MainLoop::Sleep(TimeSpan::FromHours(7));
    play("keys \"z\"\nwait 4");
    EXPECT_EQ(opened, 3) << "also to one that was left open in sight";

    // Who is in a league learns at an island's end what it has earned there.
    const auto settings = ServiceProvider::ProvideOverrideableGameSettings();
    const std::string onwards = "\ntap \"Set sail\"\ntap \"Skip\"\nsee \"CallToAction/Play\"\n";
    play("cheat finish\ntap \"Play\"\ntap \"Skip\"\nsee \"RankingLeagueEnding/Fine\"\nwait 1\nback\nsee \"Island complete!\"" + onwards);
    play("cheat finish\nplay \"Island complete!\"" + onwards);

    settings->OverrideFeature("last_level", "37");
    settings->OverrideFeature("temple_trial_enabled", "false");
    // Kept for comparison: a view in front that equals this one means that nothing was opened.
    const Ref<Shell::View> home = inFront();
    play("tap \"Play\"\ntap \"Fine\"\nwait 1");
    EXPECT_EQ(inFront(), home) << "it is switched off";
    settings->OverrideFeature("temple_trial_enabled", "true");
    play("tap \"Play\"\ntap \"Fine\"\nwait 1");
    const Ref<Shell::View> challenge = inFront();
    EXPECT_EQ(challenge->Object()->Name(), "TempleTrialWrapperView");
    // The challenge is in front already, so this must not put another one over it.
    Ui::HomeTabBarInScene()->NavigateToTempleTrial();  // a second tap
    program.Advance(TimeSpan::FromSeconds(1));
    EXPECT_EQ(inFront(), challenge);
    Shell::UnityGlobalObjectsProvider::GetMainNavigator()->PopView();
    play("see \"CallToAction/Play\"\nwait 1");
    // A Ref turns false once its object is destroyed, which shows that popping the view also
    // disposed of it.
    EXPECT_FALSE(challenge) << "each visit would leave one behind";
    EXPECT_EQ(inFront(), home);

    Ui::HomeTabBarInScene()->NavigateToTempleTrial();
    // The view may only come in front once time has passed, so the check is made both before and
    // after the advance.
    EXPECT_EQ(inFront(), home) << "whoever asked for it hasn't finished";
    program.Advance(TimeSpan::FromSeconds(1));
    EXPECT_NE(inFront(), home);
}

}  // namespace
}  // namespace Vandrel
