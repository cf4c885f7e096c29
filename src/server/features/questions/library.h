#pragma once

#include "core/feature.h"

namespace Vandrel::Server {

enum class Category { Geography = 1, Science, History, Sport, Art, Entertainment };  // numbered as in the game

struct QuestionText {
    std::string question;
    std::vector<std::string> answers;  // the right one first
};

struct Question {
    std::int64_t id = 0;
    Category category{};
    double difficulty = 0;  // 0 to 1
    bool picture = false;
    QuestionText english;
    QuestionText spanish;
};

// Every question of assets/questions. Throws with file and line of a fault.
class QuestionLibrary {
public:
    explicit QuestionLibrary(const std::string& folder);

    const std::vector<Question>& Of(Category category) const { return _questions[static_cast<int>(category) - 1]; }
    static constexpr int Categories = 6;

private:
    std::vector<Question> _questions[Categories];
};

}  // namespace Vandrel::Server
