#include "logic/features/difficulty.h"

#include "engine/log.h"
#include "foundation/json_record.h"

namespace Vandrel::Hex {
namespace {

struct DifficultyConfig {
    std::string difficulty;
    float correctAnswerFactor = 1, incorrectAnswerFactor = 1, minDifficultyRange = 1, maxDifficultyRange = 1;
    void Fields(JsonFields& f) {
        f("difficulty", difficulty)("correctAnswerFactor", correctAnswerFactor)("incorrectAnswerFactor", incorrectAnswerFactor);
        f("minDifficultyRange", minDifficultyRange)("maxDifficultyRange", maxDifficultyRange);
    }
    Trivia::QlvDifficultyConfig ToQlvDifficultyConfig() const {
        return {Trivia::ToQuestionDifficulty(difficulty), correctAnswerFactor, incorrectAnswerFactor, minDifficultyRange, maxDifficultyRange};
    }
};
struct SubLevelDifficultyConfig {
    int levelId = 0;
    DifficultyConfig difficultyConfig;
    void Fields(JsonFields& f) { f("levelId", levelId)("difficultyConfig", difficultyConfig); }
};
struct BoardDifficulty {
    int id = 0;
    std::vector<SubLevelDifficultyConfig> subLevels;
    void Fields(JsonFields& f) { f("id", id)("subLevels", subLevels); }
};
struct BoardDifficultyList {
    std::vector<BoardDifficulty> Boards;
    void Fields(JsonFields& f) { f("Boards", Boards); }
};

}  // namespace

Trivia::QlvDifficultyConfig LevelDifficulty::OfCurrentLevel() const {
    const std::string table = _config->GetBoardDifficultyConfigs();
    if (table.empty()) return {};
    const Board::Player player = _player->Get();
    try {
        for (const BoardDifficulty& board : FromJson<BoardDifficultyList>(table).Boards)
            for (const SubLevelDifficultyConfig& level : board.subLevels)
                if (board.id == player.MapNumber() && level.levelId == player.Level) return level.difficultyConfig.ToQlvDifficultyConfig();
    } catch (const std::exception& error) {
        Log(Severity::Error, std::string("the table of difficulties can't be read: ") + error.what());
    }
    return {};
}

}  // namespace Vandrel::Hex
