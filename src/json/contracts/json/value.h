#pragma once

#include <concepts>
#include <cstdint>
#include <initializer_list>
#include <memory>
#include <stdexcept>
#include <string>
#include <string_view>
#include <type_traits>
#include <utility>
#include <variant>
#include <vector>

namespace Vandrel {

// Text that is no JSON, or a value of another kind than the one asked for. The message names the place.
class JsonError : public std::runtime_error {
public:
    explicit JsonError(const std::string& why) : JsonError("", 0, why) {}
    JsonError(std::string file, int line, std::string why);  // reads "file:line: why"
    std::string File;                                        // empty: none
    int Line;
    std::string Why;
};

class JsonValue;
struct JsonMember;

// One JSON value. A copy is cheap: copies of an array or an object are handles to the same content, so a change through
// one is seen through all (Clone() gives content of its own). Members keep the order in which they were added.
// One thread at a time may build or read the same content.
class JsonValue {
public:
    enum class Kind { Null, Bool, Integer, Real, String, Array, Object };

    JsonValue() = default;
    JsonValue(std::nullptr_t) {}
    JsonValue(bool value) : _value(value) {}
    template <std::integral T>
    requires(!std::same_as<T, bool> && !std::same_as<T, char>) JsonValue(T value) : _value(static_cast<std::int64_t>(value)) {}
    template <std::floating_point T>
    JsonValue(T value) : _value(static_cast<double>(value)) {}
    JsonValue(std::string value) : _value(std::move(value)) {}
    JsonValue(std::string_view value) : _value(std::string(value)) {}
    JsonValue(const char* value) : _value(std::string(value)) {}
    template <class T>
    requires(std::is_pointer_v<T> && !std::same_as<std::remove_cv_t<std::remove_pointer_t<T>>, char>) JsonValue(T)
    = delete;  // or a pointer would become true

    static JsonValue Array(std::vector<JsonValue> items = {});
    static JsonValue Object(std::initializer_list<JsonMember> members = {});

    // Whole numbers are read as 64-bit integers, all others (and those too large) as reals. Of a repeated member the last
    // value counts. With comments, "//" and "/* */" are skipped as blanks are.
    static JsonValue Parse(std::string_view text);
    // Errors about values of a named file, also later ones, say where they stand.
    static JsonValue ParseWithComments(std::string_view text, const std::string& file = "");

    std::string ToText() const;      // on one line, without blanks
    std::string ToIndented() const;  // two blanks a level

    Kind Type() const { return static_cast<Kind>(_value.index()); }
    bool IsNull() const { return Type() == Kind::Null; }
    bool IsBool() const { return Type() == Kind::Bool; }
    bool IsInteger() const { return Type() == Kind::Integer; }
    bool IsNumber() const { return Type() == Kind::Integer || Type() == Kind::Real; }
    bool IsString() const { return Type() == Kind::String; }
    bool IsArray() const { return Type() == Kind::Array; }
    bool IsObject() const { return Type() == Kind::Object; }

    // What returns a reference returns a copy when called on a temporary, so that "for (... : Parse(text).Items())" is safe.
    std::vector<JsonValue> Items() &&;
    std::vector<JsonMember> Members() &&;
    template <std::integral I>
    JsonValue At(I index) && {
        return Item(static_cast<std::size_t>(index));
    }
    JsonValue At(std::string_view key) && { return std::as_const(*this).At(key); }
    JsonValue At(const char* key) && { return std::as_const(*this).At(std::string_view(key)); }
    std::string String(std::string_view key) && { return std::as_const(*this).String(key); }

    // Checked: JsonError when the value is of another kind. AsReal takes an integer too; AsInteger takes a real without fraction.
    bool AsBool() const;
    std::int64_t AsInteger() const;
    double AsReal() const;
    const std::string& AsString() const&;
    std::string AsString() && { return std::as_const(*this).AsString(); }

    // Arrays and objects. Items() of an object and Members() of an array throw.
    std::size_t Size() const;  // items or members; 0 for every other kind
    const std::vector<JsonValue>& Items() const&;
    const std::vector<JsonMember>& Members() const&;
    template <std::integral I>  // a template, or At(0) could mean a key too
    const JsonValue& At(I index) const& {
        return Item(static_cast<std::size_t>(index));
    }
    void Append(JsonValue item);

    bool Has(std::string_view key) const;               // also with a null value; false when this is no object
    const JsonValue* Find(std::string_view key) const;  // for the current expression only; null when absent
    const JsonValue& At(std::string_view key) const&;   // JsonError when absent
    const JsonValue& At(const char* key) const& { return At(std::string_view(key)); }
    void Set(std::string_view key, JsonValue value);  // replaces in place, or appends
    bool Remove(std::string_view key);

    // The member's value; JsonError that names the key when it is absent or of another kind.
    bool Bool(std::string_view key) const;
    std::int64_t Integer(std::string_view key) const;
    double Real(std::string_view key) const;
    const std::string& String(std::string_view key) const&;

    // The same with a default for a member that is absent or null; another kind is still an error.
    bool Bool(std::string_view key, bool otherwise) const;
    std::int64_t Integer(std::string_view key, std::int64_t otherwise) const;
    double Real(std::string_view key, double otherwise) const;
    std::string String(std::string_view key, std::string_view otherwise) const;

    // An error about this value, for whoever finds that it doesn't fit.
    JsonError Wrong(const std::string& why) const;

    JsonValue Clone() const;
    bool SameContent(const JsonValue& other) const;  // both are handles to the very same array or object

    // Equal content; the order of members doesn't matter, and 1 equals 1.0.
    friend bool operator==(const JsonValue& a, const JsonValue& b);

private:
    struct ArrayContent;
    struct ObjectContent;
    friend class JsonReader;

    ObjectContent& ObjectOrThrow() const;
    const JsonValue& Item(std::size_t index) const;

    std::variant<std::monostate, bool, std::int64_t, double, std::string, std::shared_ptr<ArrayContent>, std::shared_ptr<ObjectContent>> _value;
    std::uint16_t _file = 0;  // 0: none
    std::int32_t _line = 0;
};

struct JsonMember {
    std::string key;
    JsonValue value;
};

inline std::vector<JsonValue> JsonValue::Items() && { return std::as_const(*this).Items(); }
inline std::vector<JsonMember> JsonValue::Members() && { return std::as_const(*this).Members(); }

}  // namespace Vandrel
