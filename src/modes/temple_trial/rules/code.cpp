#include "temple_trial/rules/code.h"

#include "trivia/random.h"

namespace Vandrel::Modes::TempleTrial {

std::vector<GemResult> ActionGetCodeResult(const Row& code, const std::vector<AnswerResult>& answers) {
    const auto found = [&](std::size_t i) { return answers.at(i).IsCorrectAnswer && answers[i].Category == code[i]; };
    std::vector<GemResult> result;
    for (std::size_t j = 0; j < code.size(); ++j) {
        bool elsewhere = false;
        for (std::size_t i = 0; i < code.size(); ++i) elsewhere |= code[i] == answers.at(j).Category && !found(i);
        result.push_back(!answers[j].IsCorrectAnswer ? GemResult::Unknown
                         : found(j)                  ? GemResult::CorrectPosition
                         : elsewhere                 ? GemResult::IncorrectPosition
                                                     : GemResult::Wrong);
    }
    return result;
}

void CodeService::GenerateCodeWith(int length) {
    _code.clear();
    for (int i = 0; i < length; ++i)
        _code.push_back(QuestionCategory(_random->GetRandomNumber(int(QuestionCategory::Geography), int(QuestionCategory::Entertainment))));
}

}  // namespace Vandrel::Modes::TempleTrial
