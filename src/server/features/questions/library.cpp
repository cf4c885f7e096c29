#include "features/questions/library.h"

#include <fstream>

namespace Vandrel::Server {

namespace {

constexpr const char* Files[] = {"geography", "science", "history", "sport", "art", "entertainment"};

QuestionText ReadText(const JsonValue& data) {
    QuestionText text{data.String("q"), {}};
    for (const JsonValue& answer : data.At("a").Items()) text.answers.push_back(answer.AsString());
    if (text.question.empty() || text.answers.size() != 4) throw JsonError("a question needs a text and four answers");
    return text;
}

// "art-012" is number 12 of its category; clients want whole numbers, unique over all categories.
std::int64_t NumberOf(const std::string& id, Category category) {
    const auto dash = id.find('-');
    const std::string digits = dash == id.npos ? "" : id.substr(dash + 1);
    if (digits.empty() || digits.size() > 3 || digits.find_first_not_of("0123456789") != digits.npos) {
        throw JsonError("\"id\" must end in a dash and up to three digits");
    }
    return static_cast<std::int64_t>(category) * 1000 + std::stoi(digits);
}

}  // namespace

QuestionLibrary::QuestionLibrary(const std::string& folder) {
    for (int index = 0; index < Categories; ++index) {
        const std::string name = folder + "/" + Files[index] + ".jsonl";
        std::ifstream file(name);
        std::string line;
        for (int number = 1; std::getline(file, line); ++number) {
            if (line.empty()) continue;
            try {
                const JsonValue data = JsonValue::Parse(line);
                Question question;
                question.category = static_cast<Category>(index + 1);
                question.id = NumberOf(data.String("id"), question.category);
                question.difficulty = data.Real("difficulty");
                question.picture = data.Has("picture");
                question.english = ReadText(data.At("en"));
                question.spanish = ReadText(data.At("es"));
                _questions[index].push_back(std::move(question));
            } catch (const JsonError& error) {
                throw std::runtime_error(name + " line " + std::to_string(number) + ": " + error.what());
            }
        }
        if (_questions[index].empty()) throw std::runtime_error("no questions in " + name);
    }
}

}  // namespace Vandrel::Server
