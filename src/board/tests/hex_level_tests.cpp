#include "tests/support/board_game.h"

#include "backend/accessors.h"
#include "foundation/dependency_manager.h"
#include "hex/main_view_navigator.h"
#include "hex/register.h"
#include "logic/levels/levels.h"
#include "stand_ins/identity.h"
#include "ui/loading_spinner.h"

namespace Vandrel::Board {
namespace {

struct Map final : Handled, Hex::IHexMainView, Hex::IHexMainViewNavigator {
    Subject<Hex::CoreGameplayGameResult> finished;
    int opened = 0;
    Ref<Hex::IHexMainView> Navigate(bool) override { return ++opened, Ref<Hex::IHexMainView>(this, PulseMark()); }
    Observable<Hex::CoreGameplayGameResult> OnGameFinished() override { return finished; }
};

// The board's own flow with the real rules behind it; only the map's screen is a stand-in.
TEST(HexLevel, BeginsOnTheBoardAndGivesItsResultBack) {
    BoardGame game;
    const auto map = std::make_shared<Map>();
    const auto prefs = std::make_shared<UserPlayerPrefsRepository>(std::make_shared<Somebody>("ana"));
    ServiceProvider::UserPlayerPrefs.Provide([=] { return prefs; });
    ServiceProvider::GameSettings.Provide([settings = game.settings] { return settings; });
    ServiceProvider::WebClient.Provide([] { return std::shared_ptr<IWebClient>(); });                // the maps are the game's own
    ServiceProvider::LoadingSpinner.Provide([] { return std::shared_ptr<Ui::ILoadingSpinner>(); });  // and there at once
    game.surroundings.eventBus = MessageBroker::Default();
    ServiceProvider::PlayerGateway.Provide([player = game.player] { return player; });
    const auto levels = std::make_shared<InMemoryLevelsConfigurationRepository>();
    levels->Store({{.Number = 1, .Levels = {{.Number = 7, .LevelType = LevelType::HexLevel}}}});
    ServiceProvider::LevelService.Provide([=, settings = game.settings] { return std::make_shared<LevelService>(levels, settings); });
    Hex::RegisterHex();
    DependencyManager::Register<Hex::IHexMainViewNavigator>(map);
    game.surroundings.hexCreateGrid = ServiceProvider::HexCreateGrid();
    game.surroundings.hexNavigation = DependencyManager::Resolve<Hex::IHexMainViewNavigationService>();
    game.settings->OverrideFeature("hex_level_enabled", "true");
    game.player->Set(Player(2, 1, 7, 6));
    game.Tile(2).level = 7;
    game.Tile(2).levelType = LevelType::HexLevel;

    game.Load();
    game.program.Advance(TimeSpan::FromSeconds(2));
    ASSERT_TRUE(game.TapPlay());
    game.program.Advance(TimeSpan::FromSeconds(2));
    EXPECT_EQ(map->opened, 1);
    EXPECT_EQ(game.errorPopups, 0);
    EXPECT_EQ(RepositoryProvider::UnfinishedLevelRepository()->GetLevel(), 7);
    EXPECT_EQ(game.lives, 4);

    map->finished.OnNext({true, 3});
    game.program.Advance(TimeSpan::FromSeconds(10));
    EXPECT_EQ(game.stars, 3);
    DependencyManager::Clear();
}

}  // namespace
}  // namespace Vandrel::Board
