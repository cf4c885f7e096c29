#include <sstream>

#include "engine/resources.h"
#include "foundation/dependency_manager.h"
#include "logic/game/first_steps.h"
#include "tests/support/hex_game.h"

namespace Vandrel::Hex {
namespace {

TEST(FirstSteps, AreToldInLevelsThatHaveWhatTheySpeakOf) {
    struct Case {
        int level;
        std::function<bool(const Tile&)> has;
    };
    const auto is = [](TileKind kind) { return [kind](const Tile& tile) { return tile.Is(kind); }; };
    const Case cases[] = {{FirstStepsLevels::Plain, is(TileKind::Star)},
                          {FirstStepsLevels::Bomb, is(TileKind::Bomb)},
                          {FirstStepsLevels::Chained, [](const Tile& tile) { return !tile.GetGroupId().empty(); }},
                          {FirstStepsLevels::ChainedBomb, is(TileKind::Bomb)},
                          {FirstStepsLevels::HiddenItem, [](const Tile& tile) { return !tile.GetItemIfHas().empty(); }},
                          {FirstStepsLevels::KeyAndPadlock, is(TileKind::Key)}};
    for (const Case& one : cases) {
        HexGame game(one.level);
        game.Open();
        EXPECT_TRUE(game.Level().Grid.Load()->Find(one.has)) << "level " << one.level;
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
    for (const Ui::OnboardingStepsCollection& told :
         FirstSteps(*DependencyManager::Resolve<MessageBroker>(), DependencyManager::Resolve<HexGameConfig>())) {
        std::vector<std::string> steps;
        for (const Ui::OnboardingStep& step : told.Steps) steps.push_back(step.Name);
        EXPECT_EQ(lines[told.ConfigName], steps) << told.ConfigName;
    }
}

}  // namespace
}  // namespace Vandrel::Hex
