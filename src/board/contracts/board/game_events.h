#pragma once

#include "board/level_type.h"
#include "foundation/analytic_event.h"
#include "trivia/question.h"

namespace Vandrel::Board {

class QuestionAnsweredEvent final : public Event {
public:
    QuestionAnsweredEvent(bool isCorrect, bool rightAnswerUsed, bool bombUsed, Trivia::QuestionQuery query)
        : IsCorrect(isCorrect), RightAnswerUsed(rightAnswerUsed), BombUsed(bombUsed), Query(std::move(query)) {}
    const bool IsCorrect, RightAnswerUsed, BombUsed;
    const Trivia::QuestionQuery Query;
    const std::string Arena = "mountain";
};
class QuestionRateViewOpenedEvent final : public Event {};
class QuestionRateViewClosedEvent final : public Event {};

// What analytics hears from the board.
class GameEventProvider {
public:
    struct SentAnswer {
        Board::LevelType LevelType = Board::LevelType::Regular;
        int LevelNumber = 0, BoardNumber = 0;
        bool IsCorrect = false, BombUsed = false, RightAnswerUsed = false;
        std::string QuestionId;
        int StreakProgress = 0, StreakQuantity = 0;
        int TimeLeft = 0;  // seconds
        bool HasImage = false;
        int RetriesLeft = 0;
        float Difficulty = 0;
        Trivia::QuestionQuery Query;
    };
    static EventPtr Answer(const SentAnswer& answer);
    static EventPtr TimeOut(LevelType levelType, int levelNumber, int boardNumber);
    static EventPtr RateAnswer(const std::string& type, const std::string& questionId);
    static EventPtr LoadQuestionsError(const std::string& errorType, int httpStatusCode);
    static std::string ToCategoryType(Trivia::QuestionCategory category);  // throws std::invalid_argument for none
};

}  // namespace Vandrel::Board
