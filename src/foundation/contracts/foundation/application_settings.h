#pragma once

#include "engine/field.h"
#include "json/value.h"
#include "streams/maybe.h"

namespace Vandrel {

enum class Environment { PRODUCTION, DEVELOPMENT, QA, STAGING };

class CurrentEnvironment {
public:
    static Environment Value();  // PRODUCTION until another is set
    static void SetValue(Environment environment);
};

// Settings that come with the program: addresses, ids, keys, switches. assets/Settings/ApplicationSettings.json holds
// them by id, in order; a value is true or false, a whole number, a real number, a text (perhaps a template's path), or one
// for each environment or platform:
//
//   "BackendUrl": "http://127.0.0.1:8080/backend",
//   "LogRequests": {"production": false, "qa": true, "development": true}
//   "Store": {"android": "market://", "editor": "http://127.0.0.1", "ignoreEditor": false}
class ScriptableUnitySettings {
public:
    static ScriptableUnitySettings FromText(const std::string& json);

    void Add(std::string id, JsonValue value) { _settings.emplace_back(std::move(id), std::move(value)); }
    // Puts another value in the place of the one there is, for settings that only the start knows.
    void Replace(const std::string& id, JsonValue value);
    bool Contains(const std::string& id) const;
    // Of several with the same id the first. Throws when there is none, or when it is of another kind: nothing is
    // converted, not even a whole number to a real one.
    template <class T>
    T Get(const std::string& id) const;

private:
    const JsonValue& Find(const std::string& id, JsonValue::Kind kind) const;
    std::vector<std::pair<std::string, JsonValue>> _settings;
};

// The program's settings, read at the first use.
class UnityApplicationSettings {
public:
    static std::string GetString(const std::string& id);
    static bool GetBool(const std::string& id);
    static int GetInt(const std::string& id);
    static float GetFloat(const std::string& id);
    static TemplateRef GetGameObject(const std::string& id);
    static bool Contains(const std::string& id);
    // For the start of the program, which alone knows where the server inside it listens; and for tests.
    static void Replace(const std::string& id, const std::string& value);
    static void Use(ScriptableUnitySettings settings);

private:
    static ScriptableUnitySettings& Settings();
};

}  // namespace Vandrel
