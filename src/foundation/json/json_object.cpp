#include "foundation/json_object.h"

#include "foundation/json_record.h"

namespace Vandrel {
namespace {

JsonValue Checked(JsonValue node, JsonValue::Kind kind, const char* name) {
    if (!node.IsNull() && node.Type() != kind) throw JsonError(std::string("this JSON value is no ") + name);
    return node;
}

}  // namespace

JsonObject::JsonObject(JsonValue node) : _node(Checked(std::move(node), JsonValue::Kind::Object, "object")) {}

JsonObject JsonObject::FromJson(std::string_view json) {
    const JsonValue node = JsonValue::Parse(json);
    if (!node.IsObject()) throw JsonError("this JSON text is no object");
    return JsonObject(node);
}

const JsonObject& JsonObject::Add(const std::string& key, JsonValue value) const {
    if (_node.Has(key)) throw DuplicatedKeyInJsonObjectException(key);
    JsonValue(_node).Set(key, std::move(value));
    return *this;
}

const JsonObject& JsonObject::Add(const std::string& key, const JsonArray& value) const { return Add(key, value.Node()); }

void JsonObject::Remove(const std::string& key) const { JsonValue(_node).Remove(key); }

const JsonValue& JsonObject::Member(const std::string& key) const {
    const JsonValue* found = FindInAnyCase(_node, key);
    if (!found) throw ObjectNotFoundException(key);
    return *found;
}

bool JsonObject::Has(const std::string& key) const {
    const JsonValue* found = FindInAnyCase(_node, key);
    return found && !found->IsNull();
}

std::string JsonObject::GetString(const std::string& key) const { return Member(key).IsNull() ? "" : GetObject<std::string>(key); }
int JsonObject::GetInt(const std::string& key) const { return GetObject<int>(key); }
std::int64_t JsonObject::GetLong(const std::string& key) const { return GetObject<std::int64_t>(key); }
bool JsonObject::GetBool(const std::string& key) const { return GetObject<bool>(key); }
float JsonObject::GetFloat(const std::string& key) const { return GetObject<float>(key); }
double JsonObject::GetDouble(const std::string& key) const { return GetObject<double>(key); }
DateTime JsonObject::GetDateTime(const std::string& key) const { return GetObject<DateTime>(key); }

JsonObject JsonObject::GetJsonObject(const std::string& key) const {
    const JsonValue& value = Member(key);
    if (!value.IsObject() && !value.IsNull()) throw InvalidObjectTypeException(key);
    return JsonObject(value);
}

JsonArray JsonObject::GetJsonArray(const std::string& key) const {
    const JsonValue& value = Member(key);
    if (!value.IsArray() && !value.IsNull()) throw InvalidObjectTypeException(key);
    return JsonArray(value);
}

JsonArray::JsonArray(JsonValue node) : _node(Checked(std::move(node), JsonValue::Kind::Array, "array")) {}

JsonArray JsonArray::FromJson(std::string_view json) {
    const JsonValue node = JsonValue::Parse(json);
    if (!node.IsArray()) throw JsonError("this JSON text is no array");
    return JsonArray(node);
}

const JsonArray& JsonArray::Add(JsonValue value) const {
    JsonValue(_node).Append(std::move(value));
    return *this;
}

std::vector<JsonObject> JsonArray::Objects() const {
    std::vector<JsonObject> objects;
    if (*this)
        for (const JsonValue& item : Items())
            if (item.IsObject()) objects.emplace_back(item);
    return objects;
}

std::vector<std::string> JsonArray::Strings() const {
    std::vector<std::string> texts;
    if (*this)
        for (const JsonValue& item : Items())
            if (!item.IsNull()) texts.push_back(item.IsString() ? item.AsString() : item.ToText());
    return texts;
}

}  // namespace Vandrel
