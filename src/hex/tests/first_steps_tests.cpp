#include <sstream>

#include "engine/resources.h"
#include "foundation/dependency_manager.h"
#include "logic/game/first_steps.h"
#include "tests/support/hex_game.h"

namespace Vandrel::Hex {
namespace {

std::vector<Ui::OnboardingStepsCollection> AllSteps() {
    return FirstSteps(*DependencyManager::Resolve<MessageBroker>(), DependencyManager::Resolve<HexGameConfig>(),
                      DependencyManager::Resolve<LevelInPlay>());
}

TEST(FirstSteps, AreToldInTheFirstLevelThatHasWhatTheySpeakOf) {
    const std::pair<int, std::set<std::string>> cases[] = {{7, {"onboarding2"}},
                                                           {17, {"onboarding2", "onboarding5"}},
                                                           {25, {"HexChainedOnboarding1"}},
                                                           {31, {"HexChainedOnboarding1", "HexChainedOnboarding2"}},
                                                           {35, {"HexChainedOnboarding1", "HexChainedItemHidden"}},
                                                           {61, {"HexChainedOnboarding1", "HexChainedKeyPadlock"}}};
    for (const auto& [level, expected] : cases) {
        HexGame game(level);
        Lifetime life;
        std::set<std::string> begun;
        for (const Ui::OnboardingStepsCollection& told : AllSteps())
            told.Steps.front().Start.Subscribe(life, [&begun, name = told.ConfigName] { begun.insert(name); });
        game.Open();
        EXPECT_EQ(begun, expected) << "level " << level;
    }
}

TEST(FirstSteps, HaveALineEach) {
    std::map<std::string, std::vector<std::string>> lines;
    std::string word, name, onboarding;
    for (std::istringstream text(*Resources::Text("Views/OnboardingView.tmpl")); text >> word;) {
        if (word == "object") text >> onboarding;
        if (word == "use") text >> name >> name, lines[onboarding].push_back(name);
    }
    HexGame game;
    for (const Ui::OnboardingStepsCollection& told : AllSteps()) {
        std::vector<std::string> steps;
        for (const Ui::OnboardingStep& step : told.Steps) steps.push_back(step.Name);
        EXPECT_EQ(lines[told.ConfigName], steps) << told.ConfigName;
    }
}

}  // namespace
}  // namespace Vandrel::Hex
