#include "foundation/json_record.h"

#include "foundation/numbers.h"

namespace Vandrel {

void ReadJson(bool& to, const JsonValue& from) { to = from.AsBool(); }

void ReadJson(int& to, const JsonValue& from) {
    const std::int64_t value = from.AsInteger();
    if (value != static_cast<int>(value)) throw JsonError("too large a number: " + std::to_string(value));
    to = static_cast<int>(value);
}

void ReadJson(std::int64_t& to, const JsonValue& from) { to = from.AsInteger(); }
void ReadJson(float& to, const JsonValue& from) { to = static_cast<float>(from.AsReal()); }
void ReadJson(double& to, const JsonValue& from) { to = from.AsReal(); }

// Numbers are taken as texts too: ids come either way.
void ReadJson(std::string& to, const JsonValue& from) { to = from.IsNumber() ? from.ToText() : from.AsString(); }

void ReadJson(DateTime& to, const JsonValue& from) {
    const Maybe<DateTime> date = DateTime::Parse(from.AsString());
    if (!date) throw JsonError("no date: '" + from.AsString() + "'");
    to = *date;
}

JsonFields::JsonFields(JsonValue object, bool reading) : _object(std::move(object)), _reading(reading) {
    if (!_object.IsObject()) throw JsonError("an object is expected here");
}

const JsonValue* JsonFields::Find(const char* name) const {
    const JsonValue* found = _object.Find(name);
    if (!found) {
        const std::string lowered = Lowered(name);
        for (const JsonMember& member : _object.Members())
            if (Lowered(member.key) == lowered) found = &member.value;
    }
    return found && !found->IsNull() ? found : nullptr;
}

void JsonFields::Fail(const char* name, const std::exception& error) { throw JsonError(std::string(name) + ": " + error.what()); }

}  // namespace Vandrel
