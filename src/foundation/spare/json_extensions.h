#pragma once

#include "foundation/json_object.h"
#include "streams/time.h"

namespace Vandrel {

// Values that JSON has only as texts, with the errors of JsonObject's own getters.
TimeSpan GetTimeSpan(const JsonObject& object, const std::string& key);  // "1.02:03:04.5": a day, two hours, three minutes...
char32_t GetChar(const JsonObject& object, const std::string& key);
std::string GetUri(const JsonObject& object, const std::string& key);

bool Contains(const JsonArray& array, const std::string& text);  // as an item's plain text

template <class Items>
JsonArray ToJsonArray(const Items& items) {
    const JsonArray array = JsonArray::Create();
    for (const auto& item : items) array.Add(item);
    return array;
}
template <class Pairs>
JsonObject ToJsonObject(const Pairs& pairs) {  // throws DuplicatedKeyInJsonObjectException
    const JsonObject object = JsonObject::Create();
    for (const auto& [key, value] : pairs) object.Add(key, value);
    return object;
}

}  // namespace Vandrel
