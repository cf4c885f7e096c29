#include "analytics/event_tagger.h"

#include <charconv>

#include "foundation/event.h"
#include "foundation/event_parameters.h"
#include "json/value.h"

namespace Vandrel::Analytics {
namespace {

// As short as the number can be read back, with a point in every language.
template <class T>
std::string Written(T number) {
    char text[64];
    return {text, std::to_chars(text, text + sizeof text, number).ptr};
}

struct AsText {
    std::string operator()(std::monostate) const { return ""; }
    std::string operator()(bool value) const { return value ? "True" : "False"; }
    std::string operator()(const std::string& value) const { return value; }
    std::string operator()(const std::vector<double>& numbers) const {
        std::string all;
        for (const double number : numbers) all += (all.empty() ? "" : ",") + Written(number);
        return "[" + all + "]";
    }
    std::string operator()(auto number) const { return Written(number); }
};

PropertyValue ToProperty(const JsonValue& value) {
    switch (value.Type()) {
        case JsonValue::Kind::Null: return {};
        case JsonValue::Kind::Bool: return value.AsBool();
        case JsonValue::Kind::Integer: {
            const std::int64_t number = value.AsInteger();
            if (number == static_cast<int>(number)) return static_cast<int>(number);
            return number;
        }
        case JsonValue::Kind::Real: return value.AsReal();
        case JsonValue::Kind::String: return value.AsString();
        default: return value.ToText();
    }
}

}  // namespace

std::string TextOf(const PropertyValue& value) { return std::visit(AsText(), value); }

Properties::Properties(std::initializer_list<Pair> pairs) {
    for (const Pair& pair : pairs) Add(pair.first, pair.second);
}
void Properties::Add(const std::string& key, PropertyValue value) {
    for (Pair& pair : _pairs) {
        if (pair.first != key) continue;
        pair.second = std::move(value);
        return;
    }
    _pairs.emplace_back(key, std::move(value));
}
const PropertyValue& Properties::Get(const std::string& key) const {
    for (const Pair& pair : _pairs)
        if (pair.first == key) return pair.second;
    throw std::out_of_range("there is no property '" + key + "'");
}
void Properties::Remove(const std::string& key) {
    std::erase_if(_pairs, [&](const Pair& pair) { return pair.first == key; });
}
bool Properties::ContainsKey(const std::string& key) const {
    return std::any_of(_pairs.begin(), _pairs.end(), [&](const Pair& pair) { return pair.first == key; });
}
Properties Properties::Merge(const Properties& other) const {
    Properties both = *this;
    for (const Pair& pair : other._pairs) both.Add(pair.first, pair.second);
    return both;
}
std::string Properties::GetLog() const {
    std::string log;
    for (const Pair& pair : _pairs) log += "Key: " + pair.first + " - Value: " + TextOf(pair.second) + "\n";
    return log;
}

Properties ToProperties(const EventParameters& parameters) {
    Properties properties;
    for (const auto& [key, value] : parameters) properties.Add(key, ToProperty(value));
    return properties;
}

const char* PrefixOf(EventCategory category) {
    constexpr std::array Prefixes = {"con", "cnt", "cnv", "ecn", "err", "gpy", "mon", "nav", "nti", "prg", "soc", "tec"};
    return Prefixes.at(static_cast<std::size_t>(category));
}

}  // namespace Vandrel::Analytics
