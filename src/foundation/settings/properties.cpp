/*
 * Reads and writes lines of key=value and keeps one shared set of them with typed access. Load
 * merges text into a Properties object, SetProperties installs one for the process, and the typed
 * getters fetch a text through Read and parse it. With no set installed, or no such key, they give
 * Nothing.
 */
#include "foundation/properties.h"

#include "foundation/numbers.h"

namespace Vandrel {
namespace {

std::shared_ptr<Properties> overrides;

template <class F>
auto Read(const std::string& key, F parse) -> decltype(parse(key)) {
    // The parser sees only a text that exists, and its return type becomes that of Read.
    const Maybe<std::string> text = LocalProperties::GetString(key);
    return text ? parse(*text) : Nothing;
}

}  // namespace

std::vector<std::string> Properties::PropertyNames() const {
    std::vector<std::string> names;
    for (const auto& [key, value] : _properties) names.push_back(key);
    return names;
}

void Properties::Load(const std::string& text) {
    for (const std::string& line : Split(text, '\n')) {
        // Without a # the search gives npos, which substr takes as the whole line. The cut comes
        // before quotes are looked at.
        const std::string_view content = std::string_view(line).substr(0, line.find('#'));
        // The first = separates, so a=b=c gives the key a and the value b=c.
        const std::size_t separator = content.find('=');
        if (separator == std::string_view::npos) continue;
        std::string_view value = Trimmed(content.substr(separator + 1));
        // Only a matching pair is taken off; the size check keeps a lone quote from passing as
        // both ends.
        if (value.size() >= 2 && (value.front() == '"' || value.front() == '\'') && value.back() == value.front())
            value = value.substr(1, value.size() - 2);
        // The last value of a repeated key wins, also over an earlier Load.
        _properties[std::string(Trimmed(content.substr(0, separator)))] = value;
    }
}

std::string Properties::Save(const std::vector<std::string>& comments) const {
    std::string text;
    for (const std::string& comment : comments) text += "# " + comment + "\n";
    for (const auto& [key, value] : _properties) text += key + "=" + value + "\n";
    return text;
}

Maybe<std::string> Properties::GetProperty(const std::string& key) const {
    const auto found = _properties.find(key);
    return found == _properties.end() ? Maybe<std::string>() : found->second;
}

// Passing null takes the set away, and Initialized is false again.
void LocalProperties::SetProperties(std::shared_ptr<Properties> properties) { overrides = std::move(properties); }
bool LocalProperties::Initialized() { return overrides != nullptr; }
std::shared_ptr<Properties> LocalProperties::GetProperties() { return overrides; }

Maybe<std::string> LocalProperties::GetString(const std::string& key) { return overrides ? overrides->GetProperty(key) : Nothing; }
Maybe<int> LocalProperties::GetInt(const std::string& key) { return Read(key, ParseInt); }
Maybe<std::int64_t> LocalProperties::GetLong(const std::string& key) { return Read(key, ParseLong); }
Maybe<bool> LocalProperties::GetBool(const std::string& key) { return Read(key, ParseBool); }
Maybe<float> LocalProperties::GetFloat(const std::string& key) {
    return Read(key, ParseDouble).Select([](double value) { return static_cast<float>(value); });
}

}  // namespace Vandrel
