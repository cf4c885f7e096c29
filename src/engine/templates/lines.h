#pragma once

namespace Vandrel {

// A fault in a text file of assets/, with its place.
class FileError : public std::runtime_error {
public:
    FileError(const std::string& file, int line, const std::string& what)
        : std::runtime_error(file + ":" + std::to_string(line) + ": " + what), bare(what) {}
    std::string bare;
};

// One word of a line: plain, or NAME=VALUE where the value may be a list.
struct FileWord {
    std::string name;  // empty: a plain word, its text is values[0]
    std::vector<std::string> values;
    const std::string& Text() const { return values[0]; }
    bool IsPlain() const { return name.empty(); }
};

struct FileLine {
    int number = 0;
    int depth = 0;  // in steps of two spaces
    std::vector<FileWord> words;
};

// Lines without comments and empty ones. Whatever can't be read is told to `wrong`, and reading goes on.
std::vector<FileLine> ReadLines(const std::string& text, const std::function<void(int line, const std::string&)>& wrong);

}  // namespace Vandrel
