#include "motion/words.h"

#include <charconv>

namespace Vandrel {

void Words::Split(std::string_view line) {
    _words.clear();
    _at = 0;
    for (std::size_t i = 0; i < line.size();) {
        if (line[i] == ' ' || line[i] == '\t' || line[i] == '\r') {
            ++i;
            continue;
        }
        if (line[i] == '#') return;
        std::string word;
        bool quoted = false;
        for (; i < line.size() && (quoted || !std::strchr(" \t\r", line[i])); ++i) {
            if (line[i] == '"') quoted = !quoted;
            else word += line[i];
        }
        if (quoted) Fail("a quotation mark without its other half");
        if (word.size() > 1 && word.back() == ',') word.pop_back();
        if (!word.empty() && word != ",") _words.push_back(std::move(word));
    }
}

bool Words::Next(const char* word) {
    if (!More() || _words[_at] != word) return false;
    ++_at;
    return true;
}

const std::string& Words::Take(const char* what) {
    if (!More()) Fail(std::string(what) + " is missing");
    return _words[_at++];
}

float Words::Seconds(const char* what) {
    const float value = Number(Take(what));
    if (!(value >= 0)) Fail(std::string(what) + " can't be negative");
    return value;
}

bool Words::IsNumber(const std::string& word) {
    float value = 0;
    auto [end, fault] = std::from_chars(word.data(), word.data() + word.size(), value);
    return fault == std::errc() && end == word.data() + word.size();
}

float Words::Number(const std::string& word) {
    if (!IsNumber(word)) Fail("'" + word + "' is no number");
    float value = 0;
    std::from_chars(word.data(), word.data() + word.size(), value);
    return value;
}

}  // namespace Vandrel
