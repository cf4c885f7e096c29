#pragma once

#include "streams/observable.h"

namespace Vandrel {

// Everything of the game that can be tuned from afar, by key. Each reader brings its default.
class IGameSettingsService {
public:
    virtual ~IGameSettingsService() = default;
    virtual Observable<Unit> Initialize() = 0;  // always one item, also when nothing could be fetched
    virtual std::string GetString(const std::string& gameSetting, const std::string& defaultValue) = 0;
    // A value that can't be read as such is logged once and counts as absent.
    virtual int GetInt(const std::string& gameSetting, int defaultValue) = 0;
    virtual bool GetBool(const std::string& gameSetting, bool defaultValue) = 0;
    virtual double GetDouble(const std::string& gameSetting, double defaultValue) = 0;
};

// Settings that the developer tools (and tests) override while the program runs.
class OverrideableGameSettings final : public IGameSettingsService {
public:
    explicit OverrideableGameSettings(std::shared_ptr<IGameSettingsService> innerGameSettingsService);  // or none
    void OverrideFeature(const std::string& featureName, const std::string& value);
    bool IsFlagFeature(const std::string& key);  // whether its value is true or false

    Observable<Unit> Initialize() override { return Observable<Unit>::Return(Unit()); }
    std::string GetString(const std::string& gameSetting, const std::string& defaultValue) override;
    int GetInt(const std::string& gameSetting, int defaultValue) override;
    bool GetBool(const std::string& gameSetting, bool defaultValue) override;
    double GetDouble(const std::string& gameSetting, double defaultValue) override;

private:
    const std::string* Override(const std::string& key) const;
    std::map<std::string, std::string> _overridedFeatures;
    std::shared_ptr<IGameSettingsService> _innerGameSettingsService;
};

}  // namespace Vandrel
