#include "backend/accessors.h"
#include "engine/input.h"
#include "roulettes/skins/actions.h"
#include "stand_ins/silence.h"
#include "streams/scheduler.h"
#include "tests/support/wheel_game.h"
#include "users/session_manager.h"

namespace Vandrel::Modes::Roulettes {
namespace {

using Lines = std::vector<std::string>;

// The slot whose porthole the needle points at, as the player sees it.
std::string UnderTheNeedle(const Ref<SceneObject>& ports, const Ref<SceneObject>& needle) {
    std::string nearest;
    float distance = 1000;
    for (const Ref<SceneObject>& port : ports->Children()) {
        const float to = (port->WorldPosition() - needle->WorldPosition()).Length();
        if (to < distance) distance = to, nearest = port->Name();
    }
    return nearest;
}

TEST_F(WheelGame, StopsAtTheSlotWhoseCategoryTheBoardIsTold) {
    for (int i = 0; i < 7; ++i) {
        const std::string slot = NameOf(RouletteSlot(i));
        SCOPED_TRACE(slot);
        videos->available = false;
        draws->next = {i};
        told.clear();
        Show();
        Tap("Wheel/Legacy/Ship/Spin");
        Pass(2.2);
        EXPECT_EQ(UnderTheNeedle(Part("Wheel/Legacy/Ship/Ports"), Part("Wheel/Needle")), slot);
        std::string category = slot;
        if (i == 0) {
            Pass(0.6);
            Tap("Choice/Box/Art");
            Tap("Choice/Box/Sports");
            Tap("Choice/Box/Play");
            category = "Sports";
        }
        Pass(4);
        EXPECT_EQ(Told(), (Lines{"CategorySelected " + category, "SpinFinished " + category + " 0"}));
        view->Hide();
    }
}

TEST_F(WheelGame, OneMoreSpinForAVideoAndNeverTheSameAgain) {
    settings->OverrideFeature("category_re_spin_enabled", "true");
    draws->next = {3, 3, 3, 5};
    Show();
    SpinAndWait();
    Tap("ReSpin/Again");
    Pass(1);
    EXPECT_FALSE(Part("ReSpin")->ActiveSelf());
    SpinAndWait();
    Pass(1);
    EXPECT_EQ(Told(), (Lines{"CategorySelected History", "NavReSpinRoulette History", "ConvReSpinRoulette History", "CategorySelected Art",
                             "SpinFinished Art 1"}));
}

TEST_F(WheelGame, AVideoThatWasNotWatchedLeavesTheCategory) {
    settings->OverrideFeature("category_re_spin_enabled", "true");
    draws->next = {4};
    for (const auto& answer : {Observable<bool>::Return(false), Observable<bool>::Throw(std::runtime_error("no video")), Observable<bool>::Empty()}) {
        videos->answer = answer;
        told.clear();
        Show();
        SpinAndWait();
        Tap("ReSpin/Again");
        Pass(1);
        EXPECT_EQ(Told().back(), "SpinFinished Sports 0");
    }
}

TEST_F(WheelGame, TheFingerSpinsItToo) {
    videos->available = false;
    draws->next = {2};
    Show();
    const Vec2 middle = Part("Wheel/Legacy/Ship")->WorldPosition();
    const auto at = [&](float degrees) { return middle + Vec2{std::cos(degrees * 0.0174533f), std::sin(degrees * 0.0174533f)} * 1.4f; };
    const float before = Part("Wheel/Legacy/Ship/Body")->Rotation();
    Input::PointerDown(at(0));
    for (float turned = 5; turned <= 60; turned += 5) {
        Input::PointerMove(at(turned));
        program.Step(TimeSpan::FromMilliseconds(20), false);
    }
    EXPECT_NEAR(Part("Wheel/Legacy/Ship/Body")->Rotation() - before, 60, 6);  // a drag begins after a few degrees
    Input::PointerUp(at(60));
    Pass(10);
    EXPECT_EQ(Told().back(), "SpinFinished Science 0");
}

TEST_F(WheelGame, TheLevelIsLeftOnlyOnceThatWasConfirmed) {
    Show();
    Input::Press(Key::Back);
    Pass(0.5);
    Input::Press(Key::Back);  // no
    Pass(1);
    EXPECT_EQ(Told(), Lines());
    Tap("Corners/Exit");
    Pass(0.5);
    Tap("Leave/Box/Yes");
    Pass(0.5);
    EXPECT_EQ(Told(), Lines{"ExitButtonPressed"});
}

TEST_F(WheelGame, AWheelThatCannotBeHadGivesWayToTheClassicOne) {
    services.SelectedRoulette->Save("../Nowhere");
    draws->next = {1};
    Show();
    SpinAndWait();
    Pass(1);
    EXPECT_EQ(Told().back(), "SpinFinished Geography 0");
}

// A wheel with a skin turns by itself: it must land as well as the classic one.
TEST_F(WheelGame, EveryWheelThatWasWonIsCelebratedPutOnAndLandsAsTold) {
    settings->OverrideFeature("custom_roulettes", "true");
    settings->OverrideFeature("category_re_spin_enabled", "true");
    for (const char* skin : {"Candy", "Ice", "Jungle", "Pirates"}) {
        SCOPED_TRACE(skin);
        for (const char* temple : {"true", "false"}) {
            settings->OverrideFeature("use_temple_for_awarding_new_roulettes", temple);
            services.SelectedRoulette->Save("Classic");
            services.LastRouletteUnlockedRepository->Set({std::string("Roulettes/") + skin}, skin);
            draws->next = {2, 2, 6};
            told.clear();
            Show();
            Pass(2);
            Tap(std::string(temple) == "true" ? "Temple/Box/Equip" : "NewSkin/Box/Equip");
            EXPECT_EQ(services.SelectedRoulette->Get(), std::string(skin));
            EXPECT_EQ(tagger->properties["current_roulette"], skin);
            Pass(1);
            const Ref<SceneObject> wheel = Part("Wheel/Custom")->Child(0);
            const std::string ship = std::string("Wheel/Custom/") + wheel->Name() + "/Ship";
            Tap(ship + "/Spin");
            Pass(2);
            EXPECT_EQ(UnderTheNeedle(Part(ship + "/Ports"), Part("Wheel/Needle")), "Science");
            Pass(3);
            Tap("ReSpin/Again");
            Pass(1);
            Tap(ship + "/Spin");
            Pass(2);
            EXPECT_EQ(UnderTheNeedle(Part(ship + "/Ports"), Part("Wheel/Needle")), "Entertainment");
            Pass(5);
            EXPECT_EQ(Told().back(), "SpinFinished Entertainment 1");
        }
    }
    Show();
    EXPECT_FALSE(Part("Temple")->ActiveSelf());  // it was new once
}

TEST_F(WheelGame, HoweverFastItTurnsItTicksTenTimesASecondAtMost) {
    struct Ticks final : Audio::Silence {
        std::vector<double> at;
        Channel PlayFxSound(const Audio::AudioClip& clip, float, float) override {
            if (clip.path.ends_with("Roulette_Tick")) at.push_back(Clock::Now().TotalSeconds());
            return {};
        }
    };
    const auto ticks = std::make_shared<Ticks>();
    ServiceProvider::AudioContext.Provide([ticks] { return ticks; });
    draws->next = {1};
    Show();
    SpinAndWait();
    ASSERT_GT(ticks->at.size(), 5u);
    for (std::size_t i = 1; i < ticks->at.size(); ++i) EXPECT_GT(ticks->at[i] - ticks->at[i - 1], 0.09);
}

struct Packages : IWebRequestService {
    Observable<TemplateRef> answer = Observable<TemplateRef>::Throw(std::runtime_error("no connection"));
    Observable<TemplateRef> GetFrom(const std::string&, const std::string&, BundleRouletteType) override { return answer; }
    void UpdatePlayableWithLastPreview() override {}
};

TEST_F(WheelGame, AWheelThatCannotBeFetchedWhenItIsWonIsCelebratedOnceItCan) {
    settings->OverrideFeature("custom_roulettes", "true");
    const auto packages = std::make_shared<Packages>();
    GetCustomRouletteForReward reward(packages, services.LastRouletteUnlockedRepository);
    reward.Execute("Candy");
    Show();
    EXPECT_FALSE(Part("Temple")->ActiveSelf());
    packages->answer = Observable<TemplateRef>::Return({"Roulettes/Candy"});
    reward.Execute(services.UserPlayerPrefs->GetString("NewRouletteUnlocked", "Ice"));  // as each start does
    Show();
    EXPECT_TRUE(Part("Temple")->ActiveSelf());
    EXPECT_EQ(services.LastRouletteUnlockedRepository->Get().Id, "Candy");
}

TEST_F(WheelGame, AWheelThatWasWonIsForgottenWithItsPlayer) {
    ServiceProvider::UserPlayerPrefs.Provide([prefs = services.UserPlayerPrefs] { return prefs; });
    RepositoryProvider::LastRouletteUnlockedRepository()->Set({"Roulettes/Candy"}, "Candy");
    Users::SessionManager::Default()->Logout(Users::User::NewGuest("next", "access", "refresh"));
    EXPECT_EQ(RepositoryProvider::LastRouletteUnlockedRepository()->Get(), LastUnlockedRoulette());
}

}  // namespace
}  // namespace Vandrel::Modes::Roulettes
