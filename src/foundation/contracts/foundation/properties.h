#pragma once

#include "streams/maybe.h"

namespace Vandrel {

// Texts by key, as a properties file has them: "key = value  # comment", one a line.
class Properties {
public:
    Properties() = default;
    explicit Properties(std::map<std::string, std::string> properties) : _properties(std::move(properties)) {}

    int Count() const { return static_cast<int>(_properties.size()); }
    std::vector<std::string> PropertyNames() const;
    const std::map<std::string, std::string>& ToDictionary() const { return _properties; }
    // Lines without "=", and those with a "#" before it, are passed over. One pair of quotes around a value is taken off.
    void Load(const std::string& text);
    std::string Save(const std::vector<std::string>& comments = {}) const;
    Maybe<std::string> GetProperty(const std::string& key) const;
    void SetProperty(const std::string& key, std::string value) { _properties[key] = std::move(value); }
    void RemoveProperty(const std::string& key) { _properties.erase(key); }
    void Clear() { _properties.clear(); }

private:
    std::map<std::string, std::string> _properties;
};

// Settings that a tester or the developer panel overrides while the program runs.
class LocalProperties {
public:
    static void SetProperties(std::shared_ptr<Properties> properties);
    static bool Initialized();
    static std::shared_ptr<Properties> GetProperties();

    // Nothing when there is no override or its text hasn't that form.
    static Maybe<std::string> GetString(const std::string& key);
    static Maybe<int> GetInt(const std::string& key);
    static Maybe<std::int64_t> GetLong(const std::string& key);
    static Maybe<bool> GetBool(const std::string& key);
    static Maybe<float> GetFloat(const std::string& key);
};

}  // namespace Vandrel
