// The only file that includes nlohmann-json: it takes seconds to compile.
#include "json/value.h"

#include <nlohmann/json.hpp>

namespace Vandrel {

std::string QuoteForeignText(const std::string& text) {
    // Replaces what is no UTF-8, so that what we write can always be read.
    return nlohmann::json(text).dump(-1, ' ', false, nlohmann::json::error_handler_t::replace);
}

// Builds our own tree from the library's events: its own tree would cost a second pass and lose repeated work on large files.
class JsonReader {
public:
    using json = nlohmann::json;

    explicit JsonReader(std::string_view text) : _text(text) {}

    static JsonValue Read(std::string_view text, bool comments) {
        JsonReader reader(text);
        json::sax_parse(text.begin(), text.end(), &reader, json::input_format_t::json, true, comments);
        return std::move(reader._root);
    }

    bool null() { return Put(nullptr); }
    bool boolean(bool value) { return Put(value); }
    bool number_integer(json::number_integer_t value) { return Put(value); }
    bool number_unsigned(json::number_unsigned_t value) {
        return value > static_cast<std::uint64_t>(INT64_MAX) ? Put(static_cast<double>(value)) : Put(value);
    }
    bool number_float(json::number_float_t value, const json::string_t&) { return Put(value); }
    bool string(json::string_t& value) { return Put(std::move(value)); }
    bool binary(json::binary_t&) { return false; }

    bool start_object(std::size_t) { return Open(JsonValue::Object()); }
    bool end_object() { return Close(); }
    bool start_array(std::size_t) { return Open(JsonValue::Array()); }
    bool end_array() { return Close(); }
    bool key(json::string_t& value) {
        _keys.back() = std::move(value);
        return true;
    }

    bool parse_error(std::size_t position, const std::string& token, const nlohmann::detail::exception& error) {
        std::string_view why = error.what();
        if (auto from = why.find(": "); from != why.npos) why.remove_prefix(from + 2);
        Fail(position == 0 ? 0 : position - 1, "near \"" + token.substr(token.size() > 40 ? token.size() - 40 : 0) + "\": " + std::string(why));
    }

private:
    static constexpr std::size_t DeepestNesting = 256;  // reading and writing recurse

    [[noreturn]] void Fail(std::size_t offset, const std::string& why) {
        std::string_view before = _text.substr(0, offset);
        auto line = 1 + std::count(before.begin(), before.end(), '\n');
        auto start = before.rfind('\n');
        auto column = before.size() - (start == before.npos ? 0 : start + 1) + 1;
        throw JsonError("no valid JSON at line " + std::to_string(line) + ", column " + std::to_string(column) + " " + why);
    }

    bool Put(JsonValue value) {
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
        if (_open.size() == DeepestNesting) throw JsonError("no valid JSON: nested deeper than " + std::to_string(DeepestNesting));
        Put(value);
        _open.push_back(std::move(value));
        _keys.emplace_back();
        return true;
    }

    bool Close() {
        _open.pop_back();
        _keys.pop_back();
        return true;
    }

    std::string_view _text;
    JsonValue _root;
    std::vector<JsonValue> _open;
    std::vector<std::string> _keys;  // of each open object, the member being read
};

JsonValue JsonValue::Parse(std::string_view text) { return JsonReader::Read(text, false); }
JsonValue JsonValue::ParseWithComments(std::string_view text) { return JsonReader::Read(text, true); }

}  // namespace Vandrel
