#include "board/game_events.h"

namespace Vandrel::Board {

std::string GameEventProvider::ToCategoryType(Trivia::QuestionCategory category) {
    if (category == Trivia::QuestionCategory::None) throw std::invalid_argument("Invalid question category tracking type");
    std::string name = Trivia::NameOf(category);
    name[0] = static_cast<char>(name[0] - 'A' + 'a');
    return name;
}

EventPtr GameEventProvider::Answer(const SentAnswer& a) {
    EventParameters parameters{{"level_type", NameOf(a.LevelType)},
                               {"level_number", a.LevelNumber},
                               {"board_id", a.BoardNumber},
                               {"is_correct", a.IsCorrect},
                               {"is_bomb_used", a.BombUsed},
                               {"question_id", a.QuestionId},
                               {"is_right_answer_used", a.RightAnswerUsed},
                               {"streak_progress", a.StreakProgress},
                               {"streak_qty", a.StreakQuantity},
                               {"time_left", a.TimeLeft},
                               {"has_image", a.HasImage},
                               {"retries_left", a.RetriesLeft},
                               {"difficulty", a.Difficulty}};
    if (a.Query.IsTopic) parameters["topic"] = a.Query.Topic;
    else parameters["category"] = ToCategoryType(a.Query.Category);
    return AnalyticEvent::With(AnalyticType::Gameplay, "answer_sent", false, std::move(parameters));
}

EventPtr GameEventProvider::TimeOut(LevelType levelType, int levelNumber, int boardNumber) {
    return AnalyticEvent::With(AnalyticType::Gameplay, "time_out", false,
                               {{"level_type", NameOf(levelType)}, {"level_number", levelNumber}, {"board_id", boardNumber}});
}

EventPtr GameEventProvider::RateAnswer(const std::string& type, const std::string& questionId) {
    return AnalyticEvent::With(AnalyticType::Gameplay, "rate_answer", false, {{"type", type}, {"questionid", questionId}});
}

EventPtr GameEventProvider::LoadQuestionsError(const std::string& errorType, int httpStatusCode) {
    return AnalyticEvent::With(AnalyticType::Error, "load_questions", false, {{"type", errorType}, {"http_status_code", httpStatusCode}});
}

}  // namespace Vandrel::Board
