#pragma once

#include "core/feature.h"

namespace Vandrel::Server {

struct Question {
    std::int64_t id = 0;
    std::string name;       // "spo-012": of its picture, too
    double difficulty = 0;  // 0 to 1
    bool picture = false;
    std::string line;  // as in its file: a string for each text and answer in six languages would take three times the room

    JsonValue In(const std::string& language) const;  // {"q": ..., "a": [the right answer first]}; English where that is missing
};

// A category, or a topic: whatever has questions of its own.
struct Stock {
    std::int64_t number = 0;  // its questions have the ids from 1000 times this on
    std::string name;
    std::string family;  // the category that a topic belongs to
    std::string file;
};

// What assets/questions holds.
class QuestionLibrary {
public:
    explicit QuestionLibrary(const Registration& server);

    const std::vector<Stock>& Categories() const { return _categories; }  // numbered as in the game
    const std::vector<Stock>& Topics() const { return _topics; }

    // Reads the file when its questions are first asked for. A line that can't be read is told and left out.
    const std::vector<Question>& Of(const Stock& stock);
    void Check(const std::function<void(const JsonError&)>& wrong) const;  // all files

private:
    std::vector<Question> Read(const Stock& stock, const std::function<void(const JsonError&)>& wrong) const;

    std::string _assets;
    std::vector<Stock> _categories, _topics;
    std::map<std::int64_t, std::vector<Question>> _questions;  // by the stock's number
};

}  // namespace Vandrel::Server
