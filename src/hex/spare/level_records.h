#pragma once

namespace Vandrel::Hex {

// A level that was played, in one record.
struct HexLevelResult {
    std::string BoardId;
    int LevelNumber = 0, level_id = 0;
    bool GameResult = false;  // won
    int LivesLeft = 0, CorrectAnswers = 0, total_time = 0, StarsEarned = 0, TilesBlocked = 0, AnotherChanceQuantity = 0, StarsBlocked = 0;
    bool operator==(const HexLevelResult&) const = default;
};

struct LevelMapZoomConfiguration {
    int Level = 0;
    float Zoom = 0;
};

}  // namespace Vandrel::Hex
