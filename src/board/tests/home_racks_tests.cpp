#include "views/screen/home_racks.h"

#include <gtest/gtest.h>

#include "audio/register.h"
#include "engine/scene.h"
#include "stand_ins/headless.h"
#include "streams/subject.h"
#include "texts/register.h"
#include "ui/register.h"
#include "views/register.h"

namespace Vandrel::Board {
namespace {

std::map<std::string, Property<bool>> hasSomething;  // by the button's name

struct StandIn final : Component, IHomeButton {
    Ref<Ui::IBay> bay = Field("bay", &bay);
    std::string says = Field("says", &says, "");
    float seconds = Field("seconds", &seconds, 0.0f);
    Observable<bool> ShouldShow() override { return hasSomething.try_emplace(Object()->Name(), true).first->second; }
};

// The racks of Demo/Home: the game's own, with a stand-in for each feature's button.
struct HomeRacksTests : testing::Test {
    Program program{Headless()};
    Ref<HomeRacks> racks;

    HomeRacksTests() {
        RegisterTexts();
        RegisterAudio();
        Ui::RegisterWidgets();
        RegisterBoardScreen();
        Classes::Component<StandIn>("DemoHomeButton");
        hasSomething.clear();
        const Ref<SceneObject> stage = SceneObject::Create("Stage");
        stage->StretchOverParent();
        racks = Instantiate("Demo/Home", stage)->InChildren<HomeRacks>();
        racks->Hide();
    }
    // Who hangs there, each with its distance from the top of the screen.
    std::string After(double seconds) {
        program.Advance(TimeSpan::FromSeconds(seconds));
        const Ref<SceneObject> stage = racks->Object();
        std::string seen;
        for (const Ref<StandIn>& button : racks->Object()->AllInChildren<StandIn>()) {
            const float y = stage->WorldToLocal(button->Object()->WorldCorners()[1]).y;
            seen += button->Object()->Name() + " " + std::to_string(std::lround(stage->Size().y / 2 - y)) + " ";
        }
        return seen;
    }
};

TEST_F(HomeRacksTests, EachButtonComesAtItsLevelAndKeepsItsPlace) {
    const std::pair<int, const char*> levels[] = {{1, ""},
                                                  {2, "Missions 262 "},
                                                  {3, "Missions 472 Prizes 268 "},
                                                  {6, "Missions 624 Prizes 268 Spin 420 "},
                                                  {10, "Missions 624 Prizes 268 Spin 420 StarterPack 268 "},
                                                  {12, "Missions 624 Prizes 268 Spin 420 StarterPack 268 Offer 420 "}};
    for (const auto& [level, seen] : levels) {
        racks->Show(level);
        EXPECT_EQ(After(2), seen) << level;
        racks->Hide();
        EXPECT_EQ(After(0.3), "") << "after the way into level " << level;
    }
}

TEST_F(HomeRacksTests, ButtonsComeAndGoWithWhatTheyHave) {
    hasSomething["Spin"].Set(false);
    hasSomething["StarterPack"].Set(false);
    hasSomething["Offer"].Set(false);
    racks->Show(12);
    EXPECT_EQ(After(2), "Missions 472 Prizes 268 ");
    hasSomething["Spin"].Set(true);
    hasSomething["Offer"].Set(true);
    EXPECT_EQ(After(2), "Missions 624 Prizes 268 Spin 420 Offer 268 ");
    hasSomething["Prizes"].Set(false);
    hasSomething["Spin"].Set(false);
    EXPECT_EQ(After(1), "Missions 262 Offer 268 ");
    racks->Show(12);  // the board comes to rest again, without a level in between
    EXPECT_EQ(After(0), "Missions 262 Offer 268 ");
    racks->SetPawnInSight(false);
    EXPECT_EQ(After(0.3), "");
    racks->SetPawnInSight(true);
    EXPECT_EQ(After(2), "Missions 262 Offer 268 ");
}

TEST_F(HomeRacksTests, TheLeastImportantOnesStayAwayWhereTheyWouldReachThePawn) {
    racks->Object()->SetAnchors({0, 0}, {1, 0.95f});  // a phone's camera takes the top
    racks->Show(12);
    EXPECT_EQ(After(2), "Missions 472 Prizes 268 StarterPack 268 Offer 420 ");
}

}  // namespace
}  // namespace Vandrel::Board
