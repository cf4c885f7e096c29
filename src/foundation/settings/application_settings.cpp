/*
 * Serves settings from a JSON resource and picks for each the value that suits the place it runs
 * in. UnityApplicationSettings loads the text on first use, FromText splits it into ids and
 * values, and the typed Get calls go through Find, which chooses a variant and checks its kind.
 * Settings and environment are shared by the whole process, with no lock around them.
 */
#include "foundation/application_settings.h"

#include "engine/resources.h"

namespace Vandrel {
namespace {

constexpr const char* SettingsPath = "Settings/ApplicationSettings.json";
Maybe<Environment> currentEnvironment;

// The value for an environment; staging has none of its own.
const char* NameOf(Environment environment) {
    if (environment == Environment::PRODUCTION) return "production";
    return environment == Environment::QA ? "qa" : "development";
}

}  // namespace

// Counts as production until SetValue is called. Find asks at each lookup, so a change shows at
// the next Get without loading anything again.
Environment CurrentEnvironment::Value() { return currentEnvironment.ValueOr(Environment::PRODUCTION); }
void CurrentEnvironment::SetValue(Environment environment) { currentEnvironment = environment; }

ScriptableUnitySettings ScriptableUnitySettings::FromText(const std::string& json) {
    try {
        ScriptableUnitySettings settings;
        for (const JsonMember& member : JsonValue::ParseWithComments(json).Members()) settings.Add(member.key, member.value);
        return settings;
    } catch (const JsonError& fault) {
        throw std::runtime_error(std::string(SettingsPath) + ": " + fault.what());
    }
}

void ScriptableUnitySettings::Replace(const std::string& id, JsonValue value) {
    // A known id is overwritten where it stands, an unknown one is added. The return is needed:
    // past it, Add would get a value already moved from.
    for (auto& [known, old] : _settings) {
        if (known != id) continue;
        old = std::move(value);
        return;
    }
    Add(id, std::move(value));
}

bool ScriptableUnitySettings::Contains(const std::string& id) const {
    return std::any_of(_settings.begin(), _settings.end(), [&](const auto& setting) { return setting.first == id; });
}

const JsonValue& ScriptableUnitySettings::Find(const std::string& id, JsonValue::Kind kind) const {
    for (const auto& [known, value] : _settings) {
        if (known != id) continue;
        // The editor's value is used only if ignoreEditor is there and false; without that flag it
        // is passed over.
        const bool editor = value.Has("editor") && value.Has("ignoreEditor") && !value.At("ignoreEditor").AsBool();
        // The order is editor, android, environment: an object with both android and production
        // gives the android value in every environment.
        const char* one = editor ? "editor" : value.Has("android") ? "android" : NameOf(CurrentEnvironment::Value());
        // A value that isn't an object serves all environments as it is.
        const JsonValue& found = value.IsObject() ? value.At(one) : value;
        // Kinds must match exactly, with no conversion: Get<float> asks for Real and refuses an
        // Integer.
        if (found.Type() != kind) throw std::runtime_error("the setting " + id + " is of another kind than the one asked for");
        return found;
    }
    throw std::runtime_error("No value found with id: " + id);
}

template <>
std::string ScriptableUnitySettings::Get<std::string>(const std::string& id) const {
    return Find(id, JsonValue::Kind::String).AsString();
}
template <>
bool ScriptableUnitySettings::Get<bool>(const std::string& id) const {
    return Find(id, JsonValue::Kind::Bool).AsBool();
}
template <>
int ScriptableUnitySettings::Get<int>(const std::string& id) const {
    return static_cast<int>(Find(id, JsonValue::Kind::Integer).AsInteger());
}
template <>
float ScriptableUnitySettings::Get<float>(const std::string& id) const {
    return static_cast<float>(Find(id, JsonValue::Kind::Real).AsReal());
}

template <>
TemplateRef ScriptableUnitySettings::Get<TemplateRef>(const std::string& id) const {
    return {Get<std::string>(id)};
}

namespace {
std::unique_ptr<ScriptableUnitySettings> settings;
}

ScriptableUnitySettings& UnityApplicationSettings::Settings() {
    // If Use came first, the resource isn't read at all. A failed load throws before anything is
    // stored, so the next call tries again.
    if (!settings) {
        const Maybe<std::string> text = Resources::Text(SettingsPath);
        if (!text) throw std::runtime_error(std::string("there are no application settings: ") + SettingsPath);
        Use(ScriptableUnitySettings::FromText(*text));
    }
    return *settings;
}

void UnityApplicationSettings::Use(ScriptableUnitySettings replacement) {
    // The former object is destroyed here, so don't hold a reference from Settings across this
    // call.
    settings = std::make_unique<ScriptableUnitySettings>(std::move(replacement));
}

std::string UnityApplicationSettings::GetString(const std::string& id) { return Settings().Get<std::string>(id); }
bool UnityApplicationSettings::GetBool(const std::string& id) { return Settings().Get<bool>(id); }
int UnityApplicationSettings::GetInt(const std::string& id) { return Settings().Get<int>(id); }
float UnityApplicationSettings::GetFloat(const std::string& id) { return Settings().Get<float>(id); }
TemplateRef UnityApplicationSettings::GetGameObject(const std::string& id) { return Settings().Get<TemplateRef>(id); }
bool UnityApplicationSettings::Contains(const std::string& id) { return Settings().Contains(id); }
// Changes the settings in memory only. The string takes the place of the whole entry, variants
// included.
void UnityApplicationSettings::Replace(const std::string& id, const std::string& value) { Settings().Replace(id, value); }

}  // namespace Vandrel
