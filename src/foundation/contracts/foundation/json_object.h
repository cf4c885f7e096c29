#pragma once

#include "json/value.h"
#include "streams/time.h"

namespace Vandrel {

class ObjectNotFoundException : public std::runtime_error {
public:
    explicit ObjectNotFoundException(const std::string& key) : std::runtime_error("Object for key: " + key + " was not found") {}
};
class InvalidObjectTypeException : public std::runtime_error {
public:
    explicit InvalidObjectTypeException(const std::string& key) : std::runtime_error("Object type is different for key: " + key) {}
};
class DuplicatedKeyInJsonObjectException : public std::runtime_error {
public:
    explicit DuplicatedKeyInJsonObjectException(const std::string& key) : std::runtime_error("Key: " + key + " already present in JsonObject") {}
};

class JsonArray;
void LeftOut(const std::exception& why);  // json_record.h

// A JSON object to be built once or read with checked getters. Copies are the same object.
//
//   JsonObject::Create().Add("level", 7).Add("won", true)
//   response.BodyAsJsonObject().GetInt("coins")
class JsonObject {
public:
    JsonObject() = default;  // none
    explicit JsonObject(JsonValue node);
    static JsonObject Create() { return JsonObject(JsonValue::Object()); }
    static JsonObject FromJson(std::string_view json);  // throws JsonError, also for another kind of value

    explicit operator bool() const { return _node.IsObject(); }
    // Throws DuplicatedKeyInJsonObjectException.
    const JsonObject& Add(const std::string& key, JsonValue value) const;
    const JsonObject& Add(const std::string& key, const JsonObject& value) const { return Add(key, value.Node()); }
    const JsonObject& Add(const std::string& key, const JsonArray& value) const;
    const JsonObject& Add(const std::string& key, DateTime value) const { return Add(key, JsonValue(value.ToIso())); }
    template <class T>
    const JsonObject& Add(const std::string& key, const std::vector<T>& values) const {
        JsonValue list = JsonValue::Array();
        for (const T& value : values) list.Append(JsonValue(value));
        return Add(key, std::move(list));
    }
    void Remove(const std::string& key) const;

    // ObjectNotFoundException when the key is absent, InvalidObjectTypeException when the value is of another kind or
    // doesn't fit. Values and keys are read as records read them (foundation/json_record.h).
    std::string GetString(const std::string& key) const;  // null: empty
    int GetInt(const std::string& key) const;
    std::int64_t GetLong(const std::string& key) const;
    bool GetBool(const std::string& key) const;
    float GetFloat(const std::string& key) const;
    double GetDouble(const std::string& key) const;
    DateTime GetDateTime(const std::string& key) const;
    JsonObject GetJsonObject(const std::string& key) const;  // null: none
    JsonArray GetJsonArray(const std::string& key) const;    // null: none
    // A record (foundation/json_record.h), with the same errors.
    template <class T>
    T GetObject(const std::string& key) const {
        T record{};
        try {
            ReadJson(record, Member(key));
        } catch (const JsonError&) {
            throw InvalidObjectTypeException(key);
        }
        return record;
    }
    // The same, for what may be missing or null.
    template <class T>
    T Get(const std::string& key, T otherwise) const {
        return Has(key) ? GetObject<T>(key) : otherwise;
    }
    bool Has(const std::string& key) const;                                    // and it isn't null
    bool ContainsKey(const std::string& key) const { return _node.Has(key); }  // as it's written, also with a null value

    const JsonValue& Node() const { return _node; }
    std::vector<JsonMember> Members() const { return _node.Members(); }
    std::string ToString() const { return _node.ToText(); }

private:
    const JsonValue& Member(const std::string& key) const;
    JsonValue _node;
};

class JsonArray {
public:
    JsonArray() = default;  // none
    explicit JsonArray(JsonValue node);
    static JsonArray Create() { return JsonArray(JsonValue::Array()); }
    static JsonArray FromJson(std::string_view json);

    explicit operator bool() const { return _node.IsArray(); }
    const JsonArray& Add(JsonValue value) const;
    const JsonArray& Add(const JsonObject& value) const { return Add(value.Node()); }
    const JsonArray& Add(const JsonArray& value) const { return Add(value.Node()); }

    std::size_t Size() const { return _node.Size(); }
    std::vector<JsonValue> Items() const { return _node.Items(); }
    std::vector<JsonObject> Objects() const;  // and nothing else that lies in it
    std::vector<std::string> Strings() const;
    // read(object) of each; one that can't be read is left out, and the log tells.
    template <class F>
    auto Read(F read) const {
        std::vector<decltype(read(JsonObject()))> all;
        for (const JsonObject& one : Objects()) {
            try {
                all.push_back(read(one));
            } catch (const std::exception& error) {
                LeftOut(error);
            }
        }
        return all;
    }

    const JsonValue& Node() const { return _node; }
    std::string ToString() const { return _node.ToText(); }

private:
    JsonValue _node;
};

}  // namespace Vandrel
