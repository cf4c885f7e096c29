#pragma once

#include <gtest/gtest.h>

#include "backend/overrideable_game_settings.h"
#include "engine/program.h"
#include "hex/lava.h"
#include "hex/offers.h"
#include "logic/state/level_in_play.h"
#include "stand_ins/identity.h"

namespace Vandrel::Hex {

// A level on a hexagon map, played without a screen: questions, popups and the other features answer as the test says,
// and the map is text. Only tiles that a player could touch can be touched.
//
//     HexGame game;                                    // level 7
//     game.Open();
//     game.Answer(3, 2, true);                         // touches the tile in column 3, row 2, and answers right
//     EXPECT_EQ(game.Map(), "...");
class HexGame {
public:
    explicit HexGame(int level = 7);
    explicit HexGame(const std::string& level);  // its file's text
    ~HexGame();

    void Open(bool unfinished = false);  // as the board does
    bool CanTouch(int x, int y) const;
    void Touch(int x, int y);  // throws if the tile takes no touch
    void Answer(bool right);   // the question that is open
    void Answer(int x, int y, bool right) { Touch(x, y), Answer(right); }
    void Resign();  // the back button
    void Pass(double seconds) { program.Advance(TimeSpan::FromSeconds(seconds)); }
    void Restart();  // the program was killed; Open(true) goes on

    // As in a level's file, and: @ the cat, ~ fog, - completed, x planks.
    std::string Map() const;
    bool IsOver() const { return !results.empty(); }
    LevelInPlay& Level() const;
    MessageBroker Bus() const;

    struct Around;
    Program program;
    std::shared_ptr<OverrideableGameSettings> settings = std::make_shared<OverrideableGameSettings>(nullptr);
    std::shared_ptr<Somebody> player = std::make_shared<Somebody>("ana");
    int level = 7, map = 1;

    // What the test says.
    bool resigns = true;
    DontBlockTileChoice offer = DontBlockTileChoice::Refused;
    HexTimerAnotherChanceOption moreTime = HexTimerAnotherChanceOption::Refused;
    bool idolMends = false;
    std::string fails;  // the next popup or question of that name ends in an error

    // What the player would see.
    std::vector<std::string> shown;                 // popups and questions, with what they were told
    std::vector<CoreGameplayGameResult> results;    // that the board heard
    std::map<std::string, std::int64_t> resources;  // earned
    std::vector<std::string> tracked;               // events of analytics
    std::map<int, int> stars;                       // saved for each level

private:
    void Start();
    std::unique_ptr<Around> _around;
    Lifetime _life;
};

}  // namespace Vandrel::Hex
