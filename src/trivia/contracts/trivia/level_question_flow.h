#pragma once

#include "board/level_type.h"
#include "streams/observable.h"
#include "trivia/question.h"

namespace Vandrel::Trivia {

// How a level ended, whatever its kind.
struct LevelResult {
    bool Success = false;
    int CorrectAnswers = 0;
    bool Cancelled = false;  // left before it was played
    Board::LevelType LevelType = Board::LevelType::Regular;
    int LevelId = 0;
    int QuestionNumber = 0;
    int RetriesLeft = 0;
    int TotalTime = 0, TimeLeft = 0;  // seconds, of timed levels
    int StarsCollected = 0;
    bool operator==(const LevelResult&) const = default;

    LevelResult AddLevel(int levelId, Board::LevelType type, int questionNumber) const;
};

// Plays the questions of one level: all must be answered right, in order.
class IStartQuestionFlow {
public:
    virtual ~IStartQuestionFlow() = default;
    virtual Observable<LevelResult> Execute(const QuestionQuery& questionQuery, int times, bool isLastTrivia = true, bool isChallenge = false) = 0;
    virtual Observable<LevelResult> Execute(const std::vector<QuestionQuery>& questionQuery, bool isLastTrivia = true, bool isChallenge = false) = 0;
};

}  // namespace Vandrel::Trivia
