#pragma once

#include "foundation/enumerators.h"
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
// Servers write the same in many ways, and all are read here: names in any letter case; numbers and switches as texts too,
// and a switch as 1; an enumerator by number or by name. What the JSON lacks, or has as null, keeps the value it had; what the
// record lacks is passed over. A value of another kind is a JsonError that names the field. An entry of a list or table that
// can't be read is left out, and the log tells; where places count, or a part would be wrong, `Whole` refuses the list instead.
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
void ReadJson(E& to, const JsonValue& from);
template <class T>
void ReadJson(Maybe<T>& to, const JsonValue& from);
template <class T>
void ReadJson(std::vector<T>& to, const JsonValue& from);
template <class T>
void ReadWhole(std::vector<T>& to, const JsonValue& from);
template <class T>
void ReadWhole(Maybe<std::vector<T>>& to, const JsonValue& from);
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

void LeftOut(const std::exception& why);                                            // tells the log of an entry
const JsonValue* FindInAnyCase(const JsonValue& object, const std::string& name);  // as it's written, if it's there

class JsonFields {
public:
    static JsonFields Reader(const JsonValue& from) { return {from, true}; }
    static JsonFields Writer() { return {JsonValue::Object(), false}; }

    template <class T>
    JsonFields& operator()(const char* name, T& value) {
        return Field(name, value, [&](const JsonValue& from) { ReadJson(value, from); });
    }
    // A list of which no entry may be missing, by itself or in a Maybe.
    template <class T>
    JsonFields& Whole(const char* name, T& list) {
        return Field(name, list, [&](const JsonValue& from) { ReadWhole(list, from); });
    }
    bool Reading() const { return _reading; }
    const JsonValue& Object() const { return _object; }

private:
    template <class T, class F>
    JsonFields& Field(const char* name, const T& value, F read) {
        if (!_reading) {
            _object.Set(name, WriteJson(value));
        } else if (const JsonValue* found = Find(name)) {
            try {
                read(*found);
            } catch (const std::exception& error) {
                Fail(name, error);
            }
        }
        return *this;
    }

    JsonFields(JsonValue object, bool reading);
    const JsonValue* Find(const char* name) const;
    [[noreturn]] static void Fail(const char* name, const std::exception& error);

    JsonValue _object;
    bool _reading;
};

template <class E>
requires std::is_enum_v<E>
void ReadJson(E& to, const JsonValue& from) {
    const Maybe<E> named = from.IsString() ? EnumeratorNamed<E>(from.AsString()) : Nothing;
    int number = 0;
    if (!named) ReadJson(number, from);
    to = named ? *named : static_cast<E>(number);
}
template <class T>
void ReadJson(Maybe<T>& to, const JsonValue& from) {
    T value{};
    ReadJson(value, from);
    to = std::move(value);
}
template <class T>
void ReadWhole(std::vector<T>& to, const JsonValue& from) {
    to.clear();
    for (const JsonValue& item : from.Items()) {
        T value{};
        ReadJson(value, item);
        to.push_back(std::move(value));
    }
}
template <class T>
void ReadWhole(Maybe<std::vector<T>>& to, const JsonValue& from) {
    std::vector<T> list;
    ReadWhole(list, from);
    to = std::move(list);
}
template <class T>
void ReadJson(std::vector<T>& to, const JsonValue& from) {
    to.clear();
    for (const JsonValue& item : from.Items()) {
        T value{};
        try {
            ReadJson(value, item);
        } catch (const std::exception& error) {
            LeftOut(error);
            continue;
        }
        to.push_back(std::move(value));
    }
}
template <class T>
void ReadJson(std::map<std::string, T>& to, const JsonValue& from) {
    to.clear();
    for (const JsonMember& member : from.Members()) {
        T value{};
        try {
            ReadJson(value, member.value);
        } catch (const std::exception& error) {
            LeftOut(error);
            continue;
        }
        to[member.key] = std::move(value);
    }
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
