#include <gtest/gtest.h>

#include <filesystem>
#include <fstream>

#include "ads/ads_provider.h"
#include "backend/accessors.h"
#include "backend/game_settings.h"
#include "engine/controls.h"
#include "engine/input.h"
#include "engine/program.h"
#include "home/home_tab_bar.h"
#include "localisation_audio_ui/classes.h"
#include "shell/canvases.h"
#include "shell/navigation_service.h"
#include "shell/register.h"
#include "stand_ins/ads.h"
#include "ui/parts.h"

namespace Vandrel::Ui {
namespace {

std::string told;

// A tab's screen, which says what it is told.
class Screen final : public Shell::UnityView {
    void DidAppear() override { told += "+" + Object()->Name() + " "; }
    void WillDisappear() override { told += "-" + Object()->Name() + " "; }
};

struct TabBarTests : testing::Test {
    std::string folder = testing::TempDir() + "tabs/";
    std::optional<Program> program;
    Ref<Shell::Navigator> navigator;
    Ref<HomeTabBar> home;

    TabBarTests() {
        std::filesystem::create_directories(folder + "Views");
        std::string bar =
            "object Home fill\n  HomeTabBar boardContainer=Board viewContainer=Tabs tabBar=Bar mainHud=Hud tabs=[Shop,Cartridge,Leagues,Album]\n"
            "  object Board fill\n  object Tabs fill\n  object Hud fill\n  object Bar fill\n";
        for (const auto& [name, rest] : std::map<std::string, std::string>{
                 {"Shop", "switch=shop_feature"}, {"Cartridge", ""}, {"Leagues", "switch=leaderboards_feature"}, {"Album", ""}}) {
            bar += "    object " + name + "\n      HomeTab view=" + name + "View look=" + name + " button=" + name + " " + rest +
                   "\n      Button\n      Variants looks=[Off, On]\n      object Off\n      object On\n";
            if (name != "Album") std::ofstream(folder + "Views/" + name + "View.tmpl") << "object " + name + " fill\n  TestScreen\n";
        }
        std::ofstream(folder + "Views/TabBarView.tmpl") << bar;

        Program::Options options;
        options.assets = folder;
        program.emplace(options);
        RegisterLocalisationAndAudio();
        Shell::RegisterShell();
        RegisterHome();
        Classes::Component<Screen>("TestScreen");
        ServiceProvider::AdsProvider.Provide([] { return std::make_shared<Ads::NoAds>(); });
    }
    ~TabBarTests() override { std::filesystem::remove_all(folder); }

    void Open(std::initializer_list<const char*> off) {
        const auto settings = std::make_shared<OverrideableGameSettings>(nullptr);
        for (const char* feature : off) settings->OverrideFeature(feature, "false");
        ServiceProvider::ProvideOverrideableGameSettings.Provide([settings] { return settings; });
        home = Shell::NavigationService::GetOrCreateInstance<HomeTabBar>();
        navigator = Shell::Navigator::WithRootView(home).ParentTransform(Shell::CanvasUtilities::GetOrInstantiateScreenCanvas()).Build();
        navigator->StartNavigation();
        Pass();
    }
    std::string Pass(double seconds = 0.5) {
        program->Advance(TimeSpan::FromSeconds(seconds));
        return std::exchange(told, "");
    }
    void Tap(const char* tab) { home->Object()->Find(std::string("Bar/") + tab)->Get<Button>()->Click(); }
    bool Shows(const char* object) { return home->Object()->Find(object)->ActiveInScene(); }
};

TEST_F(TabBarTests, TabsKeepTheirPlaceAndTheBackKeyLeadsHome) {
    Open({"leaderboards_feature"});
    EXPECT_FALSE(Shows("Bar/Leagues")) << "switched off";
    EXPECT_FALSE(Shows("Bar/Album")) << "there is nothing behind it yet";
    EXPECT_TRUE(Shows("Bar/Cartridge/On") && Shows("Hud"));
    Tap("Cartridge");
    home->NavigateTo("LeaguesView");
    EXPECT_EQ(Pass(), "");

    Tap("Shop");
    Tap("Cartridge");  // while the other one still slides in
    EXPECT_EQ(Pass(), "-Cartridge +Shop ");
    EXPECT_TRUE(Shows("Bar/Shop/On") && !Shows("Hud"));
    Input::Press(Key::Back);
    EXPECT_EQ(Pass(), "-Shop +Cartridge ");
    Input::Press(Key::Back);
    EXPECT_EQ(Pass(), "");
    EXPECT_TRUE(Shows("Hud"));

    home->NavigateTo("ShopView");
    Pass();
    navigator->Clear();
    Pass();
    EXPECT_EQ(FindAllInScene<Screen>(true).size(), 0u) << "the tabs' screens go with the home screen";
}

TEST_F(TabBarTests, ATabThatIsTappedAgainWithinASecondWasTappedOnce) {
    Open({});
    Tap("Shop");
    Pass(0.4);
    Input::Press(Key::Back);
    EXPECT_EQ(Pass(0.4), "-Shop +Cartridge ");
    Tap("Shop");
    EXPECT_EQ(Pass(0.4), "");
    Tap("Shop");
    EXPECT_EQ(Pass(), "-Cartridge +Shop ");
}

TEST_F(TabBarTests, ABoardThatGoesOnBehindAnotherTabChangesNothingThere) {
    Open({});
    Tap("Shop");
    Pass();
    home->ShowHud();
    EXPECT_FALSE(Shows("Hud"));
    home->HideHud();
    home->HideBottomBar();
    EXPECT_TRUE(Shows("Bar")) << "there is no other way back";
    Tap("Cartridge");
    Pass();
    EXPECT_FALSE(Shows("Bar") || Shows("Hud"));
}

}  // namespace
}  // namespace Vandrel::Ui
