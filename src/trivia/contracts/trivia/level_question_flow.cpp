/*
 * Completes a copy of a level's result with the level's own details, giving three stars for
 * success and none otherwise.
 */
#include "trivia/level_question_flow.h"

namespace Vandrel::Trivia {

LevelResult LevelResult::AddLevel(int levelId, Board::LevelType type, int questionNumber) const {
    LevelResult full = *this;
    full.LevelId = levelId;
    full.LevelType = type;
    full.QuestionNumber = questionNumber;
    full.StarsCollected = Success ? 3 : 0;
    return full;
}

}  // namespace Vandrel::Trivia
