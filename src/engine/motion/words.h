#pragma once

namespace Vandrel {

// The words of one line, taken one after the other. What doesn't fit is thrown as a std::runtime_error for the author.
class Words {
public:
    void Split(std::string_view line);  // without a comment; "..." is one word
    bool More() const { return _at < _words.size(); }
    bool Has(const std::string& word) const { return std::find(_words.begin(), _words.end(), word) != _words.end(); }
    const std::string& First() const { return _words[0]; }
    const std::string& Ahead() const { return _words[_at]; }
    std::vector<std::string> Rest() const { return {_words.begin() + std::ptrdiff_t(_at), _words.end()}; }

    bool Next(const char* word);  // takes it, if it comes next
    const std::string& Take(const char* what);
    float Seconds(const char* what);

    [[noreturn]] static void Fail(const std::string& text) { throw std::runtime_error(text); }
    static bool IsNumber(const std::string& word);
    static float Number(const std::string& word);

private:
    std::vector<std::string> _words;
    std::size_t _at = 0;
};

}  // namespace Vandrel
