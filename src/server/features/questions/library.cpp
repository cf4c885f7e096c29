/*
 * Turns files with one JSON question per line into lists of Question, one list for each stock. The
 * constructor numbers the categories and topics; those numbers lead the question ids and are the
 * keys of the cache. Of reads a stock at its first use and keeps the result, while Check reads
 * every stock and keeps nothing. Both go through Read, which hands bad lines to a callback and
 * carries on.
 */
#include "features/questions/library.h"

#include <fstream>

namespace Vandrel::Server {

namespace {

constexpr const char* CategoryNames[] = {"geography", "science", "history", "sport", "art", "entertainment"};
constexpr std::int64_t FirstTopic = 10;

// "art-012" is number 12 of its stock; clients want whole numbers, unique over all stocks.
std::int64_t NumberOf(const std::string& name, const Stock& stock) {
    const auto dash = name.find('-');
    const std::string digits = dash == name.npos ? "" : name.substr(dash + 1);
    // At most three digits keep an id below the next stock's range: "spo-012" in stock 4 becomes
    // 4012, and 4999 is the last id there.
    if (digits.empty() || digits.size() > 3 || digits.find_first_not_of("0123456789") != digits.npos) {
        throw JsonError("\"id\" must end in a dash and up to three digits");
    }
    return stock.number * 1000 + std::stoi(digits);
}

Question QuestionIn(const std::string& line, const Stock& stock) {
    const JsonValue data = JsonValue::Parse(line);
    Question question{.name = data.String("id"), .difficulty = data.Real("difficulty"), .picture = data.Has("picture"), .line = line};
    question.id = NumberOf(question.name, stock);
    for (const JsonMember& member : data.Members()) {
        if (!member.value.IsObject()) continue;
        if (member.value.String("q").empty() || member.value.At("a").Items().size() != 4) throw JsonError("a question needs a text and four answers");
    }
    // In falls back on English, so it is looked up here, where a failure still gets its file and
    // line number.
    data.At("en");
    return question;
}

}  // namespace

JsonValue Question::In(const std::string& language) const {
    const JsonValue data = JsonValue::Parse(line);
    const JsonValue* text = data.Find(language);
    return text && text->IsObject() ? *text : data.At("en");
}

QuestionLibrary::QuestionLibrary(const Registration& server) : _assets(server.Assets()) {
    // The size is taken before the push, so the numbers run from 1 to 6 and stay below FirstTopic.
    for (const char* name : CategoryNames) _categories.push_back({std::int64_t(_categories.size()) + 1, name, "", std::string(name) + ".jsonl"});
    for (const JsonValue& topic : server.ReadAsset("Server/topics.json").Items()) {
        const std::string name = topic.String("id");
        _topics.push_back({topic.Integer("number"), name, topic.String("family"), "topics/" + name + ".jsonl"});
        const std::int64_t number = _topics.back().number;
        // The topic just added counts itself, so 1 means that the number is free.
        const auto taken = std::count_if(_topics.begin(), _topics.end(), [number](const Stock& one) { return one.number == number; });
        if (number < FirstTopic || taken > 1) throw topic.Wrong(name + " needs a number of its own from 10 on");
    }
}

const std::vector<Question>& QuestionLibrary::Of(const Stock& stock) {
    const auto [found, isNew] = _questions.try_emplace(stock.number);
    // An empty result is kept as well, so a file without questions is read and reported once.
    if (isNew) found->second = Read(stock, [](const JsonError& error) { std::fprintf(stderr, "server: left out: %s\n", error.what()); });
    return found->second;
}

void QuestionLibrary::Check(const std::function<void(const JsonError&)>& wrong) const {
    for (const auto& stocks : {_categories, _topics})
        for (const Stock& stock : stocks) Read(stock, wrong);
}

std::vector<Question> QuestionLibrary::Read(const Stock& stock, const std::function<void(const JsonError&)>& wrong) const {
    const std::string name = "questions/" + stock.file;
    std::vector<Question> questions;
    std::ifstream file(_assets + "/" + name);
    std::string line;
    // Blank lines are skipped but counted, so the number told is the line's place in the file.
    for (int number = 1; std::getline(file, line); ++number) {
        if (line.empty()) continue;
        try {
            questions.push_back(QuestionIn(line, stock));
        } catch (const JsonError& error) {
            wrong({name, number, error.Why});
        }
    }
    // A file that can't be opened yields no lines and ends up here too.
    if (questions.empty()) wrong({name, 1, "there are no questions"});
    return questions;
}

}  // namespace Vandrel::Server
