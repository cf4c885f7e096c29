#pragma once

#include "json/value.h"
#include "streams/maybe.h"
#include "streams/time.h"

namespace Vandrel {

class JsonFields;

// Reads a record from JSON and writes it, by the names that it gives its fields:
//
//   struct Level {
//       int number = 0;
//       std::vector<Star> stars;
//       void Fields(JsonFields& f) { f("number", number)("stars", stars); }
//   };
//   Level level = FromJson<Level>(text);
//   std::string text = ToJson(level).ToText();
//
// Names are matched exactly first, then without regard to case. What the JSON lacks, or has as null, keeps the value it
// had; what the record lacks is passed over. A value of the wrong kind is a JsonError that names the field.
template <class T>
concept JsonRecord = requires(T& record, JsonFields& f) {
    record.Fields(f);
};

void ReadJson(bool& to, const JsonValue& from);
void ReadJson(int& to, const JsonValue& from);
void ReadJson(std::int64_t& to, const JsonValue& from);
void ReadJson(float& to, const JsonValue& from);
void ReadJson(double& to, const JsonValue& from);
void ReadJson(std::string& to, const JsonValue& from);
void ReadJson(DateTime& to, const JsonValue& from);
inline void ReadJson(JsonValue& to, const JsonValue& from) { to = from; }
template <class E>
requires std::is_enum_v<E>
void ReadJson(E& to, const JsonValue& from);  // by number; an enum with names of its own has an overload beside it
template <class T>
void ReadJson(Maybe<T>& to, const JsonValue& from);
template <class T>
void ReadJson(std::vector<T>& to, const JsonValue& from);
template <class T>
void ReadJson(std::map<std::string, T>& to, const JsonValue& from);
template <JsonRecord T>
void ReadJson(T& to, const JsonValue& from);

inline JsonValue WriteJson(const JsonValue& from) { return from; }
inline JsonValue WriteJson(DateTime from) { return from.ToIso(); }
template <class E>
requires std::is_enum_v<E> JsonValue WriteJson(E from) { return static_cast<std::int64_t>(from); }
template <class T>
JsonValue WriteJson(const Maybe<T>& from);
template <class T>
JsonValue WriteJson(const std::vector<T>& from);
template <class T>
JsonValue WriteJson(const std::map<std::string, T>& from);
template <JsonRecord T>
JsonValue WriteJson(const T& from);

class JsonFields {
public:
    static JsonFields Reader(const JsonValue& from) { return {from, true}; }
    static JsonFields Writer() { return {JsonValue::Object(), false}; }

    template <class T>
    JsonFields& operator()(const char* name, T& value) {
        if (!_reading) {
            _object.Set(name, WriteJson(value));
        } else if (const JsonValue* found = Find(name)) {
            try {
                ReadJson(value, *found);
            } catch (const std::exception& error) {
                Fail(name, error);
            }
        }
        return *this;
    }
    bool Reading() const { return _reading; }
    const JsonValue& Object() const { return _object; }

private:
    JsonFields(JsonValue object, bool reading);
    const JsonValue* Find(const char* name) const;
    [[noreturn]] static void Fail(const char* name, const std::exception& error);

    JsonValue _object;
    bool _reading;
};

template <class E>
requires std::is_enum_v<E>
void ReadJson(E& to, const JsonValue& from) { to = static_cast<E>(from.AsInteger()); }
template <class T>
void ReadJson(Maybe<T>& to, const JsonValue& from) {
    T value{};
    ReadJson(value, from);
    to = std::move(value);
}
template <class T>
void ReadJson(std::vector<T>& to, const JsonValue& from) {
    to.clear();
    for (const JsonValue& item : from.Items()) {
        T value{};
        ReadJson(value, item);
        to.push_back(std::move(value));
    }
}
template <class T>
void ReadJson(std::map<std::string, T>& to, const JsonValue& from) {
    to.clear();
    for (const JsonMember& member : from.Members()) ReadJson(to[member.key], member.value);
}
template <JsonRecord T>
void ReadJson(T& to, const JsonValue& from) {
    JsonFields fields = JsonFields::Reader(from);
    to.Fields(fields);
}
template <class T>
JsonValue WriteJson(const Maybe<T>& from) {
    return from ? WriteJson(*from) : JsonValue();
}
template <class T>
JsonValue WriteJson(const std::vector<T>& from) {
    JsonValue list = JsonValue::Array();
    for (const T& item : from) list.Append(WriteJson(item));
    return list;
}
template <class T>
JsonValue WriteJson(const std::map<std::string, T>& from) {
    JsonValue object = JsonValue::Object();
    for (const auto& [key, value] : from) object.Set(key, WriteJson(value));
    return object;
}
template <JsonRecord T>
JsonValue WriteJson(const T& from) {
    JsonFields fields = JsonFields::Writer();
    const_cast<T&>(from).Fields(fields);  // a writer only reads them
    return fields.Object();
}

template <class T>
T FromJson(const JsonValue& from) {
    T record{};
    ReadJson(record, from);
    return record;
}
template <class T>
T FromJson(const std::string& text) {
    return FromJson<T>(JsonValue::Parse(text));
}
template <class T>
JsonValue ToJson(const T& record) {
    return WriteJson(record);
}

}  // namespace Vandrel
