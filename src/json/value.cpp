/*
 * Stores JSON values, gives checked access to them and writes them as text. A value is a variant
 * in which arrays and objects are shared pointers, so copies work on the same content; an object
 * keeps its members in a vector and adds a hash index when there are many. A failed check goes
 * through Wrong, which adds file and line when the reader has noted them, and the getters by key
 * put the key in front. Parsing, and the quoting of text beyond ASCII, is left to reader.cpp.
 */
#include "json/value.h"

#include <charconv>
#include <cmath>
#include <unordered_map>

namespace Vandrel {

std::string QuoteForeignText(const std::string& text);  // reader.cpp
std::string JsonFile(int number);                       // there, too

namespace {

// The names stand in the order of Kind, which is also the order of the variant's types, since
// Type() is a cast of its index. All three must change together.
const char* NameOf(JsonValue::Kind kind) {
    static const char* const names[] = {"null", "a boolean", "a whole number", "a number", "a text", "an array", "an object"};
    return names[static_cast<int>(kind)];
}

// Being [[noreturn]], it lets the checked getters end without a return statement.
[[noreturn]] void Fail(const char* wanted, const JsonValue& value) {
    throw value.Wrong(std::string("expected ") + wanted + ", found " + NameOf(value.Type()));
}

// Runs read and puts the key before the reason of a JsonError. It builds on Why and not on what(),
// which already holds the place: "a/b.json:6:" would appear twice. decltype(auto) passes a
// reference on as a reference.
template <class F>
decltype(auto) ForKey(std::string_view key, F&& read) {
    try {
        return read();
    } catch (const JsonError& error) {
        throw JsonError(error.File, error.Line, "\"" + std::string(key) + "\": " + error.Why);
    }
}

void WriteString(const std::string& text, std::string& out) {
    bool plain = true;
    for (unsigned char c : text) {
        // Nothing has been written yet, so the whole text can go to the library, which also
        // replaces bytes that are no UTF-8.
        if (c >= 0x80) {
            out += QuoteForeignText(text);
            return;
        }
        // Text without anything to escape is appended in one piece below.
        plain &= c >= 0x20 && c != '"' && c != '\\' && c != 0x7f;
    }
    out += '"';
    if (plain) {
        out += text;
    } else {
        for (char c : text) {
            switch (c) {
                case '"': out += "\\\""; break;
                case '\\': out += "\\\\"; break;
                case '\n': out += "\\n"; break;
                case '\r': out += "\\r"; break;
                case '\t': out += "\\t"; break;
                case '\b': out += "\\b"; break;
                case '\f': out += "\\f"; break;
                default:
                    if (static_cast<unsigned char>(c) < 0x20 || c == 0x7f) {
                        static const char digits[] = "0123456789abcdef";
                        out += "\\u00";
                        out += digits[c >> 4];
                        out += digits[c & 15];
                    } else {
                        out += c;
                    }
            }
        }
    }
    out += '"';
}

void WriteReal(double value, std::string& out) {
    if (!std::isfinite(value)) {  // JSON has no word for it
        out += "null";
        return;
    }
    char buffer[40];
    // Gives the shortest digits that read back as the same double. These fit into 40 characters,
    // so the error code needs no look.
    auto end = std::to_chars(buffer, buffer + sizeof buffer, value).ptr;
    std::string_view text(buffer, end - buffer);
    out += text;
    // 1.0 comes out as "1" and gets its ".0"; 1e+300 has an "e" and stays as it is.
    if (text.find_first_of(".e") == text.npos) out += ".0";  // stays a real when read again
}

// depth must not be negative, so Write calls this just when it indents.
void NewLine(int depth, std::string& out) {
    out += '\n';
    out.append(depth * 2, ' ');
}

// depth < 0: on one line
void Write(const JsonValue& value, int depth, std::string& out) {
    // A negative depth is handed down unchanged, which keeps nested values on the same line too.
    const int inner = depth < 0 ? depth : depth + 1;
    switch (value.Type()) {
        case JsonValue::Kind::Null: out += "null"; break;
        case JsonValue::Kind::Bool: out += value.AsBool() ? "true" : "false"; break;
        case JsonValue::Kind::Integer: out += std::to_string(value.AsInteger()); break;
        case JsonValue::Kind::Real: WriteReal(value.AsReal(), out); break;
        case JsonValue::Kind::String: WriteString(value.AsString(), out); break;
        case JsonValue::Kind::Array: {
            out += '[';
            bool first = true;
            for (const JsonValue& item : value.Items()) {
                if (!first) out += ',';
                first = false;
                if (depth >= 0) NewLine(inner, out);
                Write(item, inner, out);
            }
            // An empty array stays "[]"; the closing bracket moves to its own line when items were
            // written.
            if (depth >= 0 && !first) NewLine(depth, out);
            out += ']';
            break;
        }
        case JsonValue::Kind::Object: {
            out += '{';
            bool first = true;
            for (const JsonMember& member : value.Members()) {
                if (!first) out += ',';
                first = false;
                if (depth >= 0) NewLine(inner, out);
                WriteString(member.key, out);
                out += depth < 0 ? ":" : ": ";
                Write(member.value, inner, out);
            }
            if (depth >= 0 && !first) NewLine(depth, out);
            out += '}';
            break;
        }
    }
}

}  // namespace

struct JsonValue::ArrayContent {
    std::vector<JsonValue> items;
};

// Keys are unique. A filled index holds the place of every member, so whatever adds, removes or
// moves members must keep it in step.
struct JsonValue::ObjectContent {
    static constexpr std::size_t IndexedFrom = 32;  // below, looking through the members is quicker

    std::vector<JsonMember> members;
    std::unordered_map<std::string, std::size_t> index;  // empty while there are few members

    // Gives members.size() when the key is absent; callers test for that.
    std::size_t Position(std::string_view key) const {
        // An empty index means few members, not an empty object, so the search then goes through
        // the vector.
        if (!index.empty()) {
            auto found = index.find(std::string(key));
            return found == index.end() ? members.size() : found->second;
        }
        std::size_t at = 0;
        while (at < members.size() && members[at].key != key) ++at;
        return at;
    }

    void Set(std::string_view key, JsonValue value) {
        std::size_t at = Position(key);
        if (at < members.size()) {
            members[at].value = std::move(value);
            return;
        }
        members.push_back({std::string(key), std::move(value)});
        if (!index.empty()) {
            // at was the size before the push, and so is the place of the new member.
            index.emplace(key, at);
        } else if (members.size() == IndexedFrom) {
            // The 32nd member builds the index for all; later ones are added singly.
            Reindex();
        }
    }

    void Reindex() {
        // Cleared before the size is checked: an object that shrinks to 31 members must not keep
        // old places, as Position trusts any filled index.
        index.clear();
        if (members.size() < IndexedFrom) return;
        for (std::size_t i = 0; i < members.size(); ++i) index.emplace(members[i].key, i);
    }
};

// The base class is initialised first, so the message is complete before file and why are moved
// into the members.
JsonError::JsonError(std::string file, int line, std::string why)
    : std::runtime_error(file.empty() ? why : file + ":" + std::to_string(line) + ": " + why), File(std::move(file)), Line(line),
      Why(std::move(why)) {}

// Values built in code, or read without a file name, have number 0 and give an error without a
// place.
JsonError JsonValue::Wrong(const std::string& why) const { return _file ? JsonError(JsonFile(_file), _line, why) : JsonError(why); }

JsonValue JsonValue::Array(std::vector<JsonValue> items) {
    JsonValue result;
    // Content is made even without items, so the pointer of an array is not null and Append has
    // something to add to.
    result._value = std::make_shared<ArrayContent>(ArrayContent{std::move(items)});
    return result;
}

JsonValue JsonValue::Object(std::initializer_list<JsonMember> members) {
    JsonValue result;
    auto content = std::make_shared<ObjectContent>();
    content->members.reserve(members.size());
    // Set instead of push_back, so that a repeated key keeps its first place and takes the last
    // value: a=1, b=2, a=3 gives a=3, b=2. It also builds the index when needed.
    for (const JsonMember& member : members) content->Set(member.key, member.value);
    result._value = std::move(content);
    return result;
}

std::string JsonValue::ToText() const {
    std::string out;
    Write(*this, -1, out);
    return out;
}

std::string JsonValue::ToIndented() const {
    std::string out;
    Write(*this, 0, out);
    return out;
}

bool JsonValue::AsBool() const {
    if (auto value = std::get_if<bool>(&_value)) return *value;
    Fail("a boolean", *this);
}

std::int64_t JsonValue::AsInteger() const {
    if (auto value = std::get_if<std::int64_t>(&_value)) return *value;
    // 3.0 gives 3, while 3.5 is refused. NaN fails as it equals nothing, and infinity, which
    // equals its own trunc, fails at the limit. 9.2e18 lies just below 2^63, so the cast can't
    // overflow.
    if (auto value = std::get_if<double>(&_value); value && *value == std::trunc(*value) && std::abs(*value) < 9.2e18) {
        return static_cast<std::int64_t>(*value);
    }
    Fail("a whole number", *this);
}

double JsonValue::AsReal() const {
    if (auto value = std::get_if<double>(&_value)) return *value;
    // Beyond 2^53 a double can't hold every integer, so the result may be rounded.
    if (auto value = std::get_if<std::int64_t>(&_value)) return static_cast<double>(*value);
    Fail("a number", *this);
}

const std::string& JsonValue::AsString() const& {
    if (auto value = std::get_if<std::string>(&_value)) return *value;
    Fail("a text", *this);
}

std::size_t JsonValue::Size() const {
    if (IsArray()) return Items().size();
    if (IsObject()) return Members().size();
    return 0;
}

// The vector belongs to the shared content: an Append through any handle may invalidate references
// to its items.
const std::vector<JsonValue>& JsonValue::Items() const& {
    if (auto content = std::get_if<std::shared_ptr<ArrayContent>>(&_value)) return (*content)->items;
    Fail("an array", *this);
}

// const covers the handle, not the content it points to; that is how Set and Remove get something
// to change from here.
JsonValue::ObjectContent& JsonValue::ObjectOrThrow() const {
    if (auto content = std::get_if<std::shared_ptr<ObjectContent>>(&_value)) return **content;
    Fail("an object", *this);
}

const std::vector<JsonMember>& JsonValue::Members() const& { return ObjectOrThrow().members; }

const JsonValue& JsonValue::Item(std::size_t index) const {
    const auto& items = Items();
    // At(-1) arrives as the largest size_t, so this one comparison refuses negative indexes as
    // well.
    if (index < items.size()) return items[index];
    throw Wrong("no item " + std::to_string(index) + " in an array of " + std::to_string(items.size()));
}

void JsonValue::Append(JsonValue item) {
    if (auto content = std::get_if<std::shared_ptr<ArrayContent>>(&_value)) {
        (*content)->items.push_back(std::move(item));
        return;
    }
    Fail("an array", *this);
}

bool JsonValue::Has(std::string_view key) const { return Find(key) != nullptr; }

// The pointer leads into the members vector, which Set may reallocate and Remove shifts, through
// any handle to the object.
const JsonValue* JsonValue::Find(std::string_view key) const {
    auto content = std::get_if<std::shared_ptr<ObjectContent>>(&_value);
    if (!content) return nullptr;
    std::size_t at = (*content)->Position(key);
    return at < (*content)->members.size() ? &(*content)->members[at].value : nullptr;
}

const JsonValue& JsonValue::At(std::string_view key) const& {
    // Called for its check alone. Find gives null for an array or a text too, and the error would
    // then speak of a missing key.
    ObjectOrThrow();
    if (auto found = Find(key)) return *found;
    throw Wrong("\"" + std::string(key) + "\" is missing");
}

void JsonValue::Set(std::string_view key, JsonValue value) { ObjectOrThrow().Set(key, std::move(value)); }

bool JsonValue::Remove(std::string_view key) {
    ObjectContent& content = ObjectOrThrow();
    std::size_t at = content.Position(key);
    if (at == content.members.size()) return false;
    content.members.erase(content.members.begin() + at);
    // The members behind the gap have moved forward by one, so their places in the index are out
    // of date. This makes a removal linear in the number of members.
    content.Reindex();
    return true;
}

bool JsonValue::Bool(std::string_view key) const {
    // Stays outside ForKey because the message for a missing member names the key already; inside,
    // it would be named twice.
    const JsonValue& value = At(key);
    return ForKey(key, [&] { return value.AsBool(); });
}

std::int64_t JsonValue::Integer(std::string_view key) const {
    const JsonValue& value = At(key);
    return ForKey(key, [&] { return value.AsInteger(); });
}

double JsonValue::Real(std::string_view key) const {
    const JsonValue& value = At(key);
    return ForKey(key, [&] { return value.AsReal(); });
}

const std::string& JsonValue::String(std::string_view key) const& {
    const JsonValue& value = At(key);
    // Without the written return type the lambda would return a copy, and the caller a reference
    // to a dead temporary.
    return ForKey(key, [&]() -> const std::string& { return value.AsString(); });
}

// Find also gives null when this is no object, so the default is returned then as well. A value
// that is there goes through the getter without a default, which makes the error for a wrong kind
// the same.
bool JsonValue::Bool(std::string_view key, bool otherwise) const {
    auto value = Find(key);
    return value && !value->IsNull() ? Bool(key) : otherwise;
}

std::int64_t JsonValue::Integer(std::string_view key, std::int64_t otherwise) const {
    auto value = Find(key);
    return value && !value->IsNull() ? Integer(key) : otherwise;
}

double JsonValue::Real(std::string_view key, double otherwise) const {
    auto value = Find(key);
    return value && !value->IsNull() ? Real(key) : otherwise;
}

// Returns a copy, unlike the getter without a default, since otherwise is a view and no string to
// refer to.
std::string JsonValue::String(std::string_view key, std::string_view otherwise) const {
    auto value = Find(key);
    return value && !value->IsNull() ? String(key) : std::string(otherwise);
}

JsonValue JsonValue::Clone() const {
    if (IsArray()) {
        std::vector<JsonValue> items;
        items.reserve(Size());
        for (const JsonValue& item : Items()) items.push_back(item.Clone());
        return Array(std::move(items));
    }
    if (IsObject()) {
        JsonValue copy = Object();
        for (const JsonMember& member : Members()) copy.Set(member.key, member.value.Clone());
        return copy;
    }
    // The other kinds hold their value themselves, so a plain copy is already separate.
    return *this;
}

// Comparing the variants compares the pointers, not what they point to. The check before it keeps
// equal plain values from counting as shared.
bool JsonValue::SameContent(const JsonValue& other) const { return (IsArray() || IsObject()) && _value == other._value; }

bool operator==(const JsonValue& a, const JsonValue& b) {
    // Two integers are not compared as reals, or 9007199254740993 would equal 9007199254740992.
    if (a.IsNumber() && b.IsNumber()) return a.IsInteger() && b.IsInteger() ? a.AsInteger() == b.AsInteger() : a.AsReal() == b.AsReal();
    if (a.Type() != b.Type()) return false;
    if (a.IsArray()) return a.SameContent(b) || a.Items() == b.Items();
    if (!a.IsObject()) return a._value == b._value;
    // Spares the walk through all members when both are handles to one object.
    if (a.SameContent(b)) return true;
    if (a.Size() != b.Size()) return false;
    // Keys are unique and the sizes equal, so finding all members of a in b is enough; b can't
    // have others.
    for (const JsonMember& member : a.Members()) {
        auto other = b.Find(member.key);
        if (!other || !(member.value == *other)) return false;
    }
    return true;
}

}  // namespace Vandrel
