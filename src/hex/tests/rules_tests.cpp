#include "tests/support/hex_game.h"

namespace Vandrel::Hex {
namespace {

using Shown = std::vector<std::string>;

TEST(Level, IsWonOverAStarAndTheGate) {
    HexGame game;
    game.Open();
    EXPECT_EQ(game.Map(),
              ". . . . . . .\n"
              ". . . . . . .\n"
              ". . ~ # ~ . .\n"
              ". ~ ~ ~ ~ ~ .\n"
              ". ~ ~ ~ ~ ~ .\n"
              ". ~ h s e ~ .\n"
              ". . a @ c . .\n"
              ". . . . . . .\n");
    EXPECT_FALSE(game.CanTouch(3, 3)) << "still in the fog";
    for (const auto& [x, y] : {std::pair(3, 2), {3, 3}, {2, 4}, {1, 4}, {4, 4}, {5, 4}, {3, 4}}) game.Answer(x, y, true);
    EXPECT_EQ(game.Map(),
              ". . . . . . .\n"
              ". . . . . . .\n"
              ". . h O g . .\n"
              ". - - @ - - .\n"
              ". e g - h s .\n"
              ". ~ h - e ~ .\n"
              ". . a - c . .\n"
              ". . . . . . .\n");
    game.Touch(3, 5);
    game.Pass(2);
    ASSERT_EQ(game.results.size(), 1u);
    EXPECT_TRUE(game.results[0].IsGameWon);
    EXPECT_EQ(game.results[0].Stars, 3);
    EXPECT_EQ(game.stars[7], 3);
    EXPECT_EQ(game.shown.back(), "won 3");
    EXPECT_FALSE(game.Level().Grid.HasSaved());
}

TEST(Level, IsLostWithItsLastStar) {
    HexGame game(
        "s # s\n"
        "* s s\n"
        ". @ .\n");
    game.Open();
    game.Answer(1, 1, false);
    game.Pass(2);
    EXPECT_FALSE(game.IsOver()) << "there are other ways";
    game.Answer(0, 1, false);
    game.Touch(2, 1);  // too late
    game.Pass(2);
    ASSERT_EQ(game.results.size(), 1u);
    EXPECT_FALSE(game.results[0].IsGameWon);
    EXPECT_EQ(game.shown.back(), "lost");
    EXPECT_NE(game.tracked.back().find("user_blocked_path"), std::string::npos) << game.tracked.back();
}

TEST(Level, CanBeLeft) {
    HexGame game;
    game.Open();
    game.resigns = false;
    game.Resign();
    game.Pass(1);
    EXPECT_FALSE(game.IsOver());
    game.Answer(3, 2, true);
    game.resigns = true;
    game.Resign();
    game.Pass(1);
    ASSERT_EQ(game.results.size(), 1u);
    EXPECT_FALSE(game.results[0].IsGameWon);
    EXPECT_FALSE(game.Level().UnfinishedLevel.LevelIsSet());
}

TEST(Level, GoesOnAfterARestartAsItWas) {
    HexGame game;
    game.Open();
    game.Answer(3, 2, true);
    game.Answer(2, 3, false);
    game.Answer(3, 3, true);
    const std::string before = game.Map();
    const std::size_t tracked = game.tracked.size();

    game.Restart();
    game.Open(true);
    EXPECT_EQ(game.Map(), before);
    EXPECT_EQ(game.Level().Stars.GetAmount(), 1);
    EXPECT_EQ(game.tracked.size(), tracked) << "the star was told of before";
    game.Answer(3, 4, true);
    game.Touch(3, 5);
    game.Pass(2);
    ASSERT_EQ(game.results.size(), 1u);
    EXPECT_EQ(game.results[0].Stars, 1);
}

}  // namespace
}  // namespace Vandrel::Hex
