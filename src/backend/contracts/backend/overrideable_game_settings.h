#pragma once

#include "backend/game_settings.h"

namespace Vandrel {

// Settings that the developer tools (and tests) override while the program runs.
class OverrideableGameSettings final : public IGameSettingsService {
public:
    explicit OverrideableGameSettings(std::shared_ptr<IGameSettingsService> innerGameSettingsService);  // or none
    void OverrideFeature(const std::string& featureName, const std::string& value);
    // The switches that the game has read so far, each with the default it would have.
    const std::map<std::string, bool>& SwitchesRead() const { return _switchesRead; }

    Observable<Unit> Initialize() override;
    std::string GetString(const std::string& gameSetting, const std::string& defaultValue) override;
    int GetInt(const std::string& gameSetting, int defaultValue) override;
    bool GetBool(const std::string& gameSetting, bool defaultValue) override;
    double GetDouble(const std::string& gameSetting, double defaultValue) override;

private:
    const std::string* Override(const std::string& key) const;
    std::map<std::string, std::string> _overridedFeatures;
    std::map<std::string, bool> _switchesRead;
    std::shared_ptr<IGameSettingsService> _innerGameSettingsService;
};

}  // namespace Vandrel
