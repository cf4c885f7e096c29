/*
 * Splits a text into lines with their number, depth and words. ReadLines walks the text, measures
 * the indentation and hands the rest of each line to WordsOf, which runs a LineReader over it.
 * When a list is still open at the end, WordsOf fetches the next line through a callback and reads
 * the joined text anew. Faults travel as exceptions up to ReadLines, which reports them and goes
 * on with the next line.
 */
#include "templates/lines.h"

namespace Vandrel {

namespace {

// A type of its own, so that WordsOf can tell a list that may go on from faults that more text
// can't mend.
struct OpenList : std::runtime_error {
    OpenList() : std::runtime_error("a list without its ']'") {}
};

class LineReader {
public:
    explicit LineReader(std::string_view text) : _text(text) {}

    std::vector<FileWord> Words() {
        std::vector<FileWord> words;
        for (SkipBlanks(); !AtEnd(); SkipBlanks()) words.push_back(Word());
        return words;
    }

private:
    // Asked only between words, and '#' counts only at the start or after a blank. So
    // 'tint=#ff0000' keeps its value, while 'a #b' ends after 'a'.
    bool AtEnd() const { return _at >= _text.size() || (_text[_at] == '#' && (_at == 0 || _text[_at - 1] == ' ')); }
    void SkipBlanks() {
        while (_at < _text.size() && _text[_at] == ' ') ++_at;
    }

    FileWord Word() {
        FileWord word;
        if (_text[_at] == '"') {
            word.values = {Quoted()};
        } else {
            const std::size_t start = _at;
            while (_at < _text.size() && _text[_at] != ' ' && _text[_at] != '=') ++_at;
            std::string first(_text.substr(start, _at - start));
            if (_at < _text.size() && _text[_at] == '=') {
                if (first.empty()) throw std::runtime_error("a name is missing before '='");
                ++_at;
                word.name = std::move(first);
                Value(word.values);
            } else {
                word.values = {std::move(first)};
            }
        }
        // Catches text stuck to a closing quote or bracket, as in 'x=[1]y'.
        if (_at < _text.size() && _text[_at] != ' ')
            throw std::runtime_error("a blank is missing before '" + std::string(_text.substr(_at, 10)) + "'");
        return word;
    }

    // Leaves _at just behind the value. '[]' gives no values at all, so a named word may have an
    // empty list.
    void Value(std::vector<std::string>& to) {
        if (_at >= _text.size() || _text[_at] == ' ') throw std::runtime_error("a value is missing after '='");
        if (_text[_at] == '"') return to.push_back(Quoted());
        if (_text[_at] != '[') return to.push_back(Plain(" "));
        ++_at;
        for (;;) {
            SkipBlanks();
            if (_at >= _text.size()) throw OpenList();
            if (_text[_at] == ']') break;
            to.push_back(_text[_at] == '"' ? Quoted() : Plain(",] "));
            SkipBlanks();
            // The comma is optional: '[1 2]' reads like '[1, 2]', and '[1,]' gives one value. In
            // '[1,,2]' the second comma makes Plain throw.
            if (_at < _text.size() && _text[_at] == ',') ++_at;
        }
        ++_at;
    }

    std::string Plain(const char* ends) {
        const std::size_t start = _at;
        _at = std::min(_text.find_first_of(ends, _at), _text.size());
        if (_at == start) throw std::runtime_error("a value is missing");
        return std::string(_text.substr(start, _at - start));
    }

    std::string Quoted() {
        std::string text;
        for (++_at; _at < _text.size(); ++_at) {
            if (_text[_at] == '"') {
                ++_at;
                return text;
            }
            // A backslash keeps the next character as it is, quotes included, except that 'n'
            // becomes a line break.
            if (_text[_at] == '\\' && _at + 1 < _text.size()) {
                ++_at;
                text += _text[_at] == 'n' ? '\n' : _text[_at];
            } else {
                text += _text[_at];
            }
        }
        throw std::runtime_error("a text without its closing quote");
    }

    std::string_view _text;
    std::size_t _at = 0;
};

}  // namespace

// A list that breaks off after a comma goes on in the next line.
static std::vector<FileWord> WordsOf(std::string line, const std::function<std::string_view()>& next) {
    for (;;) {
        try {
            return LineReader(line).Words();
        } catch (const OpenList&) {
            const std::string_view more = line.ends_with(',') ? next() : std::string_view();
            if (more.empty()) throw;
            // 'a=[1,' and '2]' become 'a=[1, 2]', which is then read from its start. An empty line
            // or the end of the text stops this, and the fault goes to the caller.
            line.append(" ").append(more);
        }
    }
}

std::vector<FileLine> ReadLines(const std::string& text, const std::function<void(int, const std::string&)>& wrong) {
    std::vector<FileLine> lines;
    int number = 0;
    std::size_t start = 0, indent = 0;
    // Moves start, number and indent together. After the last line start lies beyond the text, so
    // callers must compare it with the size before calling.
    const auto next = [&] {
        const std::size_t end = std::min(text.find('\n', start), text.size());
        std::string_view line = std::string_view(text).substr(start, end - start);
        start = end + 1;
        ++number;
        if (line.ends_with('\r')) line.remove_suffix(1);
        indent = std::min(line.find_first_not_of(' '), line.size());
        line.remove_prefix(indent);
        return line;
    };
    while (start < text.size()) {
        const std::string_view line = next();
        // Copied now, because WordsOf may call next for further lines, which changes number and
        // indent. A joined line keeps the place of its first part.
        const int first = number, depth = int(indent / 2);
        if (line.empty() || line[0] == '#') continue;
        try {
            if (line.find('\t') != line.npos) throw std::runtime_error("a tab; indent by two spaces");
            if (indent % 2) throw std::runtime_error("indented by an odd number of spaces");
            lines.push_back({first, depth, WordsOf(std::string(line), [&] { return start < text.size() ? next() : std::string_view(); })});
        } catch (const std::runtime_error& e) {
            wrong(first, e.what());
        }
    }
    return lines;
}

}  // namespace Vandrel
