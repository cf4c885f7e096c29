// The only file that includes nlohmann-json: it takes seconds to compile.
#include "json/value.h"

#include <mutex>

#include <nlohmann/json.hpp>

namespace Vandrel {

namespace {

// Values only know its number, or they would be larger.
struct Files {
    // Held for reading too, since an insertion may move the strings.
    std::mutex guard;
    std::vector<std::string> names;
    static Files& All() {
        // Never destroyed, so that a value can still name its file while other statics are torn
        // down.
        static Files& all = *new Files;
        return all;
    }
};

// The number is the place in names plus one, which leaves 0 for "no file": the first name gets 1
// and lies at names[0]. A name seen before gets its old number again.
std::uint16_t NumberOf(const std::string& file) {
    if (file.empty()) return 0;
    Files& files = Files::All();
    const std::lock_guard lock(files.guard);
    const auto at = std::find(files.names.begin(), files.names.end(), file);
    // Taken before push_back, which may invalidate the iterator.
    const auto number = static_cast<std::uint16_t>(at - files.names.begin() + 1);
    if (at == files.names.end()) files.names.push_back(file);
    return number;
}

// Tells how far the library has read.
struct Reading {
    using iterator_category = std::input_iterator_tag;
    using value_type = char;
    using difference_type = std::ptrdiff_t;
    using pointer = const char*;
    using reference = const char&;

    const char* at;
    // The parser works on copies of the iterator, so the mark lies outside, in the JsonReader, and
    // the copies move the same one. The end iterator is not advanced and has none.
    const char** furthest;
    reference operator*() const { return *at; }
    Reading& operator++() {
        *furthest = ++at;
        return *this;
    }
    Reading operator++(int) {
        const Reading before = *this;
        ++*this;
        return before;
    }
    bool operator==(const Reading& other) const { return at == other.at; }
};

}  // namespace

// Undoes NumberOf, so 0 must not come here. Returns a copy, as names may grow once the lock is
// released.
std::string JsonFile(int number) {
    Files& files = Files::All();
    const std::lock_guard lock(files.guard);
    return files.names.at(static_cast<std::size_t>(number - 1));
}

std::string QuoteForeignText(const std::string& text) {
    // Replaces what is no UTF-8, so that what we write can always be read.
    return nlohmann::json(text).dump(-1, ' ', false, nlohmann::json::error_handler_t::replace);
}

// Builds our own tree from the library's events: its own tree would cost a second pass and lose repeated work on large files.
class JsonReader {
public:
    using json = nlohmann::json;

    static JsonValue Read(std::string_view text, bool comments, const std::string& file = "") {
        JsonReader reader(text, file);
        const char *const begin = text.data(), *const end = begin + text.size();
        // Lines are kept for a named file alone; other text goes through plain pointers. The
        // "true" demands that the text ends after one value, so "1 2" is an error.
        if (file.empty()) json::sax_parse(begin, end, &reader, json::input_format_t::json, true, comments);
        else json::sax_parse(Reading{begin, &reader._furthest}, Reading{end, nullptr}, &reader, json::input_format_t::json, true, comments);
        return std::move(reader._root);
    }

    bool null() { return Put(nullptr); }
    bool boolean(bool value) { return Put(value); }
    bool number_integer(json::number_integer_t value) { return Put(value); }
    bool number_unsigned(json::number_unsigned_t value) {
        // 18446744073709551615 doesn't fit into 64 bits with a sign and becomes a real.
        return value > static_cast<std::uint64_t>(INT64_MAX) ? Put(static_cast<double>(value)) : Put(value);
    }
    bool number_float(json::number_float_t value, const json::string_t&) { return Put(value); }
    bool string(json::string_t& value) { return Put(std::move(value)); }
    bool binary(json::binary_t&) { return false; }

    bool start_object(std::size_t) { return Open(JsonValue::Object()); }
    bool end_object() { return Close(); }
    bool start_array(std::size_t) { return Open(JsonValue::Array()); }
    bool end_array() { return Close(); }
    // Fills the entry that Open made for this object; Put reads it when the member's value has
    // come.
    bool key(json::string_t& value) {
        _keys.back() = std::move(value);
        return true;
    }

    // The library's message opens with its own place, up to the first ": ", which is cut off
    // because Fail works out line and column. Positions count from 1, offsets from 0. Of a long
    // token the last 40 characters are shown.
    bool parse_error(std::size_t position, const std::string& token, const nlohmann::detail::exception& error) {
        std::string_view why = error.what();
        if (auto from = why.find(": "); from != why.npos) why.remove_prefix(from + 2);
        Fail(position == 0 ? 0 : position - 1, "near \"" + token.substr(token.size() > 40 ? token.size() - 40 : 0) + "\": " + std::string(why));
    }

private:
    static constexpr std::size_t DeepestNesting = 256;  // reading and writing recurse

    JsonReader(std::string_view text, const std::string& file)
        : _text(text), _file(file), _fileNumber(NumberOf(file)), _furthest(text.data()), _counted(text.data()) {}

    [[noreturn]] void Fail(std::size_t offset, const std::string& why) {
        std::string_view before = _text.substr(0, offset);
        // The line is one more than the newlines before the offset; the column counts bytes after
        // the last of them, from 1.
        auto line = 1 + std::count(before.begin(), before.end(), '\n');
        auto start = before.rfind('\n');
        auto column = before.size() - (start == before.npos ? 0 : start + 1) + 1;
        if (!_file.empty()) throw JsonError(_file, int(line), "no valid JSON at column " + std::to_string(column) + " " + why);
        throw JsonError("no valid JSON at line " + std::to_string(line) + ", column " + std::to_string(column) + " " + why);
    }

    // After a number the library has read one character more.
    int Line() {
        // Stepping back one keeps a newline right after a number out of the count, or the 2 in
        // "2\n" would land on the next line. The max keeps the range for std::count in order.
        const char* const last = std::max(_counted, _furthest - 1);
        // Counts just the stretch since the last call, so a large file is not counted from its
        // start for each value.
        _line += int(std::count(_counted, last, '\n'));
        _counted = last;
        return _line;
    }

    bool Put(JsonValue value) {
        // The place must be set before the value moves into its parent.
        if (_fileNumber) value._file = _fileNumber, value._line = Line();
        if (_open.empty()) {
            _root = std::move(value);
        } else if (_open.back().IsArray()) {
            _open.back().Append(std::move(value));
        } else {
            _open.back().Set(_keys.back(), std::move(value));
        }
        return true;
    }

    bool Open(JsonValue value) {
        // With 256 values open, the next one is refused before anything is stored.
        if (_open.size() == DeepestNesting) throw JsonError("no valid JSON: nested deeper than " + std::to_string(DeepestNesting));
        // Put gets a copy, which is a handle: the tree and _open share the content, so what is
        // added through _open.back() later shows in the tree.
        Put(value);
        _open.push_back(std::move(value));
        // Arrays get an entry too, though they don't use it, so that Close can pop both stacks
        // alike.
        _keys.emplace_back();
        return true;
    }

    bool Close() {
        _open.pop_back();
        _keys.pop_back();
        return true;
    }

    std::string_view _text;
    const std::string& _file;
    const std::uint16_t _fileNumber;
    // One past the last character read; moved by Reading.
    const char* _furthest;
    const char* _counted;
    int _line = 1;  // of _counted
    JsonValue _root;
    std::vector<JsonValue> _open;
    std::vector<std::string> _keys;  // of each open object, the member being read
};

JsonValue JsonValue::Parse(std::string_view text) { return JsonReader::Read(text, false); }
JsonValue JsonValue::ParseWithComments(std::string_view text, const std::string& file) { return JsonReader::Read(text, true, file); }

}  // namespace Vandrel
