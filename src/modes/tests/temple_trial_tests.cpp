#include <gtest/gtest.h>

#include "audio/register.h"
#include "backend/player_prefs.h"
#include "backend/server_time.h"
#include "engine/preferences.h"
#include "engine/program.h"
#include "engine/scene.h"
#include "engine/tour.h"
#include "modes/register.h"
#include "spare/temple_widgets.h"
#include "stand_ins/ads.h"
#include "stand_ins/errors.h"
#include "stand_ins/headless.h"
#include "stand_ins/identity.h"
#include "stand_ins/purse.h"
#include "stand_ins/silence.h"
#include "streams/scheduler.h"
#include "temple_trial/doors/lobby_view.h"
#include "temple_trial/rules/days.h"
#include "temple_trial/rules/levels.h"
#include "temple_trial/visit.h"
#include "texts/register.h"
#include "texts/translator.h"
#include "ui/register.h"

namespace Vandrel::Modes::TempleTrial {
namespace {

struct Ways : Handled, ITempleNavigator {
    std::vector<int> boards;
    int left = 0;
    void NavigateToLobby() override {}
    void NavigateToBoard(int levelId) override { boards.push_back(levelId); }
    Observable<Unit> NavigateToTutorial() override { return Observable<Unit>::Return({}); }
    void Leave() override { ++left; }
};

// The temple's screens and popups with a server that answers when the test says so.
struct TempleTrialTests : testing::Test {
    Program program{Headless()};
    Ways ways;
    std::shared_ptr<Economy::Purse> purse = std::make_shared<Economy::Purse>();
    std::shared_ptr<Shell::Errors> errors = std::make_shared<Shell::Errors>();
    std::shared_ptr<Ads::Videos> videos = std::make_shared<Ads::Videos>();
    std::shared_ptr<Visit> visit = std::make_shared<Visit>();
    Ref<SceneObject> canvas;
    Lifetime life;

    TempleTrialTests() {
        Preferences::Open("");
        MainLoop::SetUtc(DateTime(2026, 5, 6, 10));
        Localisation();
        const auto prefs = std::make_shared<LocalPlayerPrefsRepository>();
        const auto player = std::make_shared<Somebody>("ann");
        purse->coins = 1000;
        visit->UserId = "ann";
        visit->Prefs = prefs;
        visit->Days = std::make_shared<LocalDailyChallenge>(prefs, std::make_shared<UserPlayerPrefsRepository>(player),
                                                            std::make_shared<LocalTimeProvider>(), "ann", 22);
        visit->Levels = std::make_shared<LocalLevelService>(prefs, "ann", visit->Configuration);
        visit->Uses = std::make_shared<SecondChanceUsesRepository>(prefs);
        visit->Inventory = std::make_shared<InventoryService>(purse);
        visit->Ads = videos;
        visit->Audio = std::make_shared<Audio::Silence>();
        visit->Errors = errors;
        visit->NotifyEvent = EventsProvider::NotifyEvent();
        visit->Days->SetAsNewDay();
        visit->Levels->Reset();
        canvas = SceneObject::Create("Screen");
        canvas->StretchOverParent();
        canvas->Add<Canvas>();
    }
    static void Localisation() {
        RegisterTexts();
        RegisterAudio();
        Ui::RegisterWidgets();
        RegisterTempleTrial();
        Translation::TranslatorProvider::InitTranslator("en");
    }
    void Pass(double seconds) { program.Advance(TimeSpan::FromSeconds(seconds)); }
    void Tap(const std::string& name) {
        EXPECT_TRUE(Tour::Tap(name)) << name;
        Pass(0.1);
    }
    Ref<LobbyView> OpenLobby() {
        const auto lobby = InstantiateAs<LobbyView>("TempleTrial/Screens/LobbyView", canvas);
        lobby->Show(visit, Ref<ITempleNavigator>(Ref<Ways>(&ways)));
        Pass(2);
        return lobby;
    }
};

TEST_F(TempleTrialTests, ADoorOpensOnceHoweverManyAreTapped) {
    OpenLobby();
    Tap("Door1");
    Tap("Play");
    Tap("Back");
    EXPECT_EQ(ways.boards, std::vector<int>{0});
    EXPECT_EQ(ways.left, 0);
}

TEST_F(TempleTrialTests, WhatIsPaidForWhenTheDayEndsIsNotTaken) {
    visit->Levels->MarkAsLost(0);
    OpenLobby();
    Tap("Play");
    Pass(0.5);
    Tap("Buy");
    EXPECT_EQ(purse->charges, 1);
    EXPECT_TRUE(purse->answer.HasObservers());
    MainLoop::SetUtc(DateTime(2026, 5, 8, 10));
    Pass(2.5);
    EXPECT_FALSE(purse->answer.HasObservers()) << "who doesn't wait any more has nothing taken";
    EXPECT_EQ(visit->Levels->Get(0).State, LevelState::Unlock);
    EXPECT_TRUE(ways.boards.empty());
    EXPECT_TRUE(Tour::Sees("A new trial!"));
}

TEST_F(TempleTrialTests, ALostDoorIsSoldHoweverSlowTheServerIs) {
    struct SlowPurse final : Economy::Purse {
        Observable<std::vector<Economy::QlvUserResource>> GetUserResources() override {
            return Purse::GetUserResources().Delay(TimeSpan::FromSeconds(1.5));
        }
    };
    const auto slow = std::make_shared<SlowPurse>();
    visit->Inventory = std::make_shared<InventoryService>(slow);
    visit->Configuration.UnlockLevelPrice = 100;
    videos->available = false;
    visit->Levels->MarkAsLost(0);
    OpenLobby();
    Tap("Play");
    Tap("Play");  // nothing has shown yet
    Pass(2);
    EXPECT_TRUE(Tour::Sees("Rockfall!"));
    Tap("Buy");
    Pass(2);
    EXPECT_EQ(slow->charges, 1);
}

TEST_F(TempleTrialTests, AnOfferStaysUntilItIsPaidForAndThenCostsTwiceAsMuch) {
    const auto offer = InstantiateAs<SecondChanceView>("TempleTrial/SecondChance", canvas);
    offer->Object()->SetActive(false);
    std::vector<PayLevelAction> answers;
    offer->Show(visit, 0, true).Subscribe(life, [&](PayLevelAction action) { answers.push_back(action); });
    Pass(0.5);
    Tap("Buy");
    purse->answer.OnError(std::runtime_error("no connection"));
    purse->answer = {};
    EXPECT_EQ(errors->shown, 1);
    videos->answer = Observable<bool>::Return(false);
    Tap("Video");
    Pass(0.5);
    EXPECT_TRUE(answers.empty());
    EXPECT_EQ(visit->Levels->Get(0).SecondChancePrice, 500);
    visit->Levels->MarkAsLost(0);
    Tap("Buy");
    purse->answer.OnNext();
    EXPECT_EQ(visit->Levels->Get(0).State, LevelState::Unlock) << "what is paid for is open, even if the game ends now";
    Pass(0.5);
    EXPECT_EQ(answers, std::vector<PayLevelAction>{PayLevelAction::Coins});
    EXPECT_EQ(visit->Levels->Get(0).SecondChancePrice, 1000);
    EXPECT_EQ(purse->coins, 500);
}

TEST_F(TempleTrialTests, AskedHowAQuestionWasThePlayerMayAnswerReportOrWait) {
    const auto rate = InstantiateAs<QuestionRateView>("TempleTrial/Rate", canvas);
    int over = 0;
    const auto show = [&] {
        rate->Initialize(visit->NotifyEvent, 5);
        rate->Show().Subscribe(life, [&] { ++over; });
        Pass(0.1);
    };
    show();
    Pass(4.7);
    EXPECT_EQ(over, 0);
    Pass(0.3);
    EXPECT_EQ(over, 1);
    EXPECT_FALSE(rate->Object()->ActiveSelf());
    show();
    Tap("Fun");
    EXPECT_EQ(over, 2);
    show();
    Tap("Report");
    Tap("Boring");
    EXPECT_EQ(over, 2) << "the thanks can be read";
    Pass(2);
    EXPECT_EQ(over, 3);
}

}  // namespace
}  // namespace Vandrel::Modes::TempleTrial
