/*
 * Takes a hex level through the game's real services: a player and a level list are stored, the
 * grid is created, and the level must then be remembered as unfinished and be playable again. The
 * switches have to be overridden before the step that depends on them.
 */
#include <gtest/gtest.h>

#include "backend/accessors.h"
#include "backend/overrideable_game_settings.h"
#include "board/levels.h"
#include "board/player.h"
#include "engine/program.h"
#include "hex/board_entry.h"
#include "stand_ins/headless.h"
#include "start.h"

namespace Vandrel {
namespace {

// With the game's own services around the rules, before any screen.
TEST(HexLevel, IsMadeReadyForTheBoardAndRemembered) {
    Program program(Headless());
    StartGame();
    ServiceProvider::PlayerGateway()->Set(Board::Player(7, 1, 7, 6));
    // This 7 is the level that the repository of unfinished levels must give back below.
    RepositoryProvider::LevelsConfigurationRepository()->Store({{1, {{7, Board::LevelType::HexLevel}}}});
    ServiceProvider::ProvideOverrideableGameSettings()->OverrideFeature("hex_level_enabled", "true");
    const auto unfinished = RepositoryProvider::UnfinishedLevelRepository();
    const auto shouldPlayUnfinished = ServiceProvider::HexShouldPlayUnfinishedLevel();
    EXPECT_FALSE(unfinished->LevelIsSet());

    Lifetime life;
    int ready = 0;
    ServiceProvider::HexCreateGrid()->Do().Subscribe(life, [&] { ++ready; });
    // Nothing advances the program in between, so the grid must be ready by the time Subscribe
    // returns.
    EXPECT_EQ(ready, 1);
    EXPECT_EQ(unfinished->GetLevel(), 7);
    ServiceProvider::ProvideOverrideableGameSettings()->OverrideFeature("unfinished_sub_level_enabled", "true");
    // The object was fetched before the switch was overridden, so it has to read the setting when
    // asked, not when made.
    EXPECT_TRUE(shouldPlayUnfinished->Execute());
    ServiceProvider::HexCreateUnfinishedGrid()->Do().Subscribe(life, [&] { ++ready; });
    EXPECT_EQ(ready, 2);
}

}  // namespace
}  // namespace Vandrel
