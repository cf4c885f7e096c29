#pragma once

#include <gtest/gtest.h>

#include "backend/overrideable_game_settings.h"
#include "board/gateways.h"
#include "engine/program.h"
#include "views/movement/camera_view.h"
#include "views/tiles/trivia_board_view.h"

namespace Vandrel::Board {

struct Metrics : IGameplayMetricsGateway {
    int bonusLevelsClaimed = 0;
    void TrackBonusLevelClaimed() override { ++bonusLevelsClaimed; }
};

// The game's real boards, levels and tiles, without a screen around them: questions are answered by the test.
struct PlayingBoard {
    explicit PlayingBoard(const Player& player = Player(0, 1, 1, 0), int width = 540, int height = 960);
    ~PlayingBoard();
    void Load();  // again: as when the player comes back to the board
    void Pass(double seconds) { program.Advance(TimeSpan::FromSeconds(seconds)); }
    Ref<LevelTileView> Tile(int level);

    Program program;
    std::shared_ptr<OverrideableGameSettings> settings;
    std::shared_ptr<Metrics> metrics = std::make_shared<Metrics>();
    BoardParts parts;
    Ref<SceneObject> screen, board;
    Ref<TriviaBoardView> view;
    Ref<PlayerView> pawn;
    Ref<CameraView> camera;
    std::map<int, int> stars;         // of each level
    std::vector<std::string> events;  // keys that analytics heard
    std::vector<int> clickedLevels;
    Subject<Trivia::LevelResult> level;  // how the level being played ends
    std::vector<Trivia::QuestionQuery> asked;
    int started = 0, finished = 0;  // boards
    Lifetime life;
};

}  // namespace Vandrel::Board
