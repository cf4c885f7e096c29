/*
 * Turns the text of a tour into checked steps, all of them before the caller gets any, so a slip
 * in a late line shows at once. ReadTour takes the text line by line, Words splits a line, and
 * Check holds the words against the table of steps or asks the caller whether the name is a
 * command. Errors thrown on the way don't know their place; ReadTour catches them and puts file
 * and line in front. The player indexes the words without counting them again and relies on these
 * checks for that.
 */
#include "tours/script.h"

namespace Vandrel {

namespace {

std::vector<std::string> Words(const std::string& line) {
    std::vector<std::string> words;
    for (std::size_t at = 0; at < line.size();) {
        if (line[at] == ' ' || line[at] == '\t' || line[at] == '\r') {
            ++at;
            continue;
        }
        // Starts a comment only where a word could start: a#b stays one word, and quotes protect
        // it too.
        if (line[at] == '#') break;
        std::string word;
        if (line[at] == '"') {
            for (++at; at < line.size() && line[at] != '"'; ++at) {
                // A backslash takes the next character as it is, apart from n and t, so \" puts a
                // quote into the word. As the last character of a line it stands for itself, and
                // the quote then counts as not closed.
                if (line[at] != '\\' || at + 1 == line.size()) {
                    word += line[at];
                    continue;
                }
                const char next = line[++at];
                word += next == 'n' ? '\n' : next == 't' ? '\t' : next;
            }
            if (at == line.size()) throw std::runtime_error("a quote is not closed");
            ++at;
        } else {
            while (at < line.size() && !std::strchr(" \t\r", line[at])) word += line[at++];
        }
        // Pushed even when empty, so "" is a word and counts as one in Check.
        words.push_back(std::move(word));
    }
    return words;
}

struct Known {
    const char* name;
    std::size_t fewest, most;  // words after the name
    const char* usage;
};
// These names go before commands of the same name, as Check returns without asking isCommand. A
// new one needs its branch in TourPlayer::Do as well, which looks up anything else as a command.
constexpr Known Steps[] = {
    {"see", 1, 1, "see \"TEXT or NAME\""},
    {"gone", 1, 1, "gone \"TEXT or NAME\""},
    {"tap", 1, 2, "tap \"TEXT or NAME\" TIMES"},
    {"drag", 3, 3, "drag \"TEXT or NAME\" X Y"},
    {"type", 1, 1, "type \"TEXT\""},
    {"back", 0, 0, "back"},
    {"wait", 1, 1, "wait SECONDS"},
    {"later", 1, 1, "later 5d (d, h, m or s)"},
    {"away", 1, 1, "away 40m (d, h, m or s)"},
    {"window", 2, 2, "window 540 1170"},
    {"expect", 3, 3, "expect \"NAME\" >= VALUE"},
    {"shot", 1, 1, "shot NAME"},
    {"restart", 0, 0, "restart"},
    {"monkey", 1, 1, "monkey COUNT"},
};

void Check(const std::vector<std::string>& words, const std::function<bool(const std::string&)>& isCommand) {
    for (const Known& step : Steps) {
        if (words[0] != step.name) continue;
        // The name itself doesn't count: "tap Ok 3" has two words after it, the most that tap
        // takes. words must not be empty, which ReadTour sees to.
        if (words.size() - 1 < step.fewest || words.size() - 1 > step.most) throw std::runtime_error(std::string("expected: ") + step.usage);
        const auto number = [&](std::size_t i) {
            char* end = nullptr;
            const double value = std::strtod(words[i].c_str(), &end);
            // The whole word has to be used up, so "12px" is refused, and so are "" and "inf".
            if (*end || words[i].empty() || !std::isfinite(value)) throw std::runtime_error("'" + words[i] + "' is not a number");
            return value;
        };
        if ((words[0] == "wait" || words[0] == "monkey") && number(1) < 0) throw std::runtime_error("a negative number");
        // Called only for what it throws; the player reads the length again.
        if (words[0] == "later" || words[0] == "away") ReadLength(words[1]);
        if (words[0] == "drag") number(2), number(3);
        if (words[0] == "tap" && words.size() > 2) number(2);
        if (words[0] == "expect") {
            static const std::set<std::string> signs{"=", "!=", "<", "<=", ">", ">=", "has"};
            if (!signs.count(words[2])) throw std::runtime_error("'" + words[2] + "' compares nothing: = != < <= > >= has");
            // The other signs compare text, so their right side may be anything.
            if (words[2][0] == '<' || words[2][0] == '>') number(3);
        }
        return;
    }
    if (!isCommand(words[0])) throw std::runtime_error("there is no step '" + words[0] + "'");
}

}  // namespace

TimeSpan ReadLength(const std::string& word) {
    char* unit = nullptr;
    const double n = std::strtod(word.c_str(), &unit);
    const std::string_view name(unit);
    // "1.5h" leaves unit at "h". If unit hasn't moved, there was no number. Zero and negative
    // lengths are refused, and a bare "5" or "5 d" matches no unit below and ends in the same
    // error.
    if (std::isfinite(n) && n > 0 && unit != word.c_str()) {
        if (name == "d") return TimeSpan::FromDays(n);
        if (name == "h") return TimeSpan::FromHours(n);
        if (name == "m") return TimeSpan::FromMinutes(n);
        if (name == "s") return TimeSpan::FromSeconds(n);
    }
    throw std::runtime_error("'" + word + "' is no length of time: write 5d, 2h, 40m or 90s");
}

std::vector<TourStep> ReadTour(const std::string& file, const std::string& text, const std::function<bool(const std::string& name)>& isCommand) {
    std::vector<TourStep> steps;
    int line = 0;
    for (std::size_t at = 0; at < text.size();) {
        // The last line may lack its line break: find then gives npos, and min turns that into the
        // end of the text.
        const std::size_t end = std::min(text.find('\n', at), text.size());
        // Blank lines and comments count too, so the numbers match those in an editor, starting at
        // 1.
        ++line;
        try {
            std::vector<std::string> words = Words(text.substr(at, end - at));
            if (!words.empty()) {
                Check(words, isCommand);
                steps.push_back({line, std::move(words)});
            }
        } catch (const std::exception& e) {
            throw std::runtime_error(file + ":" + std::to_string(line) + ": " + e.what());
        }
        at = end + 1;
    }
    return steps;
}

}  // namespace Vandrel
