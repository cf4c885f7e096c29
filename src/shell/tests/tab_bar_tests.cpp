#include <gtest/gtest.h>

#include <filesystem>
#include <fstream>

#include "engine/program.h"
#include "engine/scene.h"
#include "shell/navigator.h"
#include "spare/tab_bar.h"

namespace Vandrel::Shell {
namespace {

std::string told;

class Page final : public UnityView {
    void DidAppear() override { told += "+" + Object()->Name() + " "; }
    void WillDisappear() override { told += "-" + Object()->Name() + " "; }
    void DidUnload() override { told += "x" + Object()->Name() + " "; }
};

struct ShellTabBarTests : testing::Test {
    std::string folder = testing::TempDir() + "shell-tabs/";
    std::optional<Program> program;

    ShellTabBarTests() {
        std::filesystem::create_directories(folder + "Animators");
        const auto write = [this](const std::string& file, const std::string& text) { std::ofstream(folder + file) << text; };
        write("Animators/Tab.anim", "animator\n  bool Active\n  state Off 0\n  state On 0\n  Off -> On if Active\n  On -> Off if !Active\n");
        write("Tab.tmpl", "object Tab\n  Button\n  Animator controller=Animators/Tab\n  TabBarButton button=Tab animator=Tab\n");
        for (const char* page : {"A", "B", "C"}) write(std::string(page) + ".tmpl", std::string("object ") + page + " fill\n  TestPage\n");
        for (const auto& [name, fields] : std::map<std::string, std::string>{{"Bar", "tabBarButtons=[Tab,Tab,Tab] defaultTab=1"},
                                                                             {"Uneven", "tabBarButtons=[Tab]"},
                                                                             {"Beyond", "tabBarButtons=[Tab,Tab,Tab] defaultTab=3"}})
            write(name + ".tmpl", "object Bar fill\n  TabBar viewContainer=Pages tabBarButtonsContainer=Buttons tabViews=[A,B,C] " + fields +
                                      "\n  object Pages fill\n  object Buttons fill\n");
        program.emplace(Program::Options{.assets = folder});
        Classes::Component<TabBar>("TabBar");
        Classes::Component<TabBarButton>("TabBarButton");
        Classes::Component<Page>("TestPage");
        told.clear();
    }
    ~ShellTabBarTests() override { std::filesystem::remove_all(folder); }

    std::string After(double seconds) {
        program->Advance(TimeSpan::FromSeconds(seconds));
        return std::exchange(told, "");
    }
};

TEST_F(ShellTabBarTests, OneTabShowsHoweverFastTheyAreChosen) {
    const Ref<TabBar> bar = InstantiateAs<TabBar>("Bar");
    const Ref<Navigator> navigator = Navigator::WithRootView(bar).Build();
    navigator->StartNavigation();
    EXPECT_EQ(After(0.1), "+B ");

    const std::vector<Ref<TabBarButton>> buttons = bar->Object()->AllInChildren<TabBarButton>(true);
    buttons[2]->Object()->Get<Button>()->Click();
    EXPECT_EQ(After(0.1), "-B ");
    buttons[0]->Object()->Get<Button>()->Click();  // while the other two fade into each other
    After(0.1);
    int shown = 0;
    for (int tab = 0; tab < 3; ++tab) shown += bar->GetNavigatorFromTab(tab)->Object()->ActiveInScene();
    EXPECT_EQ(shown, 2);
    After(1);
    for (int tab = 0; tab < 3; ++tab) {
        EXPECT_EQ(bar->GetNavigatorFromTab(tab)->Object()->ActiveInScene(), tab == 0);
        EXPECT_EQ(buttons[std::size_t(tab)]->Object()->Get<Animator>()->Is("On"), tab == 0);
    }

    navigator->Clear();
    EXPECT_EQ(After(0.1), "-A xA xB xC ");
    EXPECT_TRUE(FindAllInScene<Page>(true).empty());
}

TEST_F(ShellTabBarTests, ABarThatDoesNotFitTogetherSaysSo) {
    for (const auto& [bar, error] : std::map<std::string, std::string>{
             {"Uneven", "The number of TabBar Buttons and Views defer. Quantity of TabBar Buttons must be exactly the same to Views."},
             {"Beyond",
              "The Default Tab is greater than the number of TabBar Buttons you have. Please set DefaultTab variable to a lower number."}}) {
        try {
            Navigator::WithRootView(InstantiateAs<TabBar>(bar)).Build()->StartNavigation();
            ADD_FAILURE() << bar;
        } catch (const std::exception& e) {
            EXPECT_EQ(e.what(), error);
        }
    }
}

}  // namespace
}  // namespace Vandrel::Shell
