#include "backend/overrideable_game_settings.h"

#include "foundation/numbers.h"
#include "settings/unreadable.h"

namespace Vandrel {

std::vector<int> IGameSettingsService::GetInts(const std::string& gameSetting, const std::string& defaultValue) {
    std::vector<int> numbers;
    for (const std::string& piece : Split(GetString(gameSetting, defaultValue), ';'))
        if (const Maybe<int> number = ParseInt(piece)) numbers.push_back(*number);
    return numbers;
}

OverrideableGameSettings::OverrideableGameSettings(std::shared_ptr<IGameSettingsService> innerGameSettingsService)
    : _innerGameSettingsService(std::move(innerGameSettingsService)) {}

void OverrideableGameSettings::OverrideFeature(const std::string& featureName, const std::string& value) { _overridedFeatures[featureName] = value; }

const std::string* OverrideableGameSettings::Override(const std::string& key) const {
    const auto found = _overridedFeatures.find(key);
    return found == _overridedFeatures.end() ? nullptr : &found->second;
}

Observable<Unit> OverrideableGameSettings::Initialize() {
    return _innerGameSettingsService ? _innerGameSettingsService->Initialize() : Observable<Unit>::Return({});
}

std::string OverrideableGameSettings::GetString(const std::string& gameSetting, const std::string& defaultValue) {
    if (const std::string* text = Override(gameSetting)) return *text;
    return _innerGameSettingsService ? _innerGameSettingsService->GetString(gameSetting, defaultValue) : defaultValue;
}

int OverrideableGameSettings::GetInt(const std::string& gameSetting, int defaultValue) {
    if (const std::string* text = Override(gameSetting)) {
        if (const Maybe<int> value = ParseInt(*text)) return *value;
        TellUnreadable(gameSetting, *text);
    }
    return _innerGameSettingsService ? _innerGameSettingsService->GetInt(gameSetting, defaultValue) : defaultValue;
}

bool OverrideableGameSettings::GetBool(const std::string& gameSetting, bool defaultValue) {
    _switchesRead[gameSetting] = defaultValue;
    if (const std::string* text = Override(gameSetting)) {
        if (const Maybe<bool> value = ParseBool(*text)) return *value;
        TellUnreadable(gameSetting, *text);
    }
    return _innerGameSettingsService ? _innerGameSettingsService->GetBool(gameSetting, defaultValue) : defaultValue;
}

double OverrideableGameSettings::GetDouble(const std::string& gameSetting, double defaultValue) {
    if (const std::string* text = Override(gameSetting)) {
        if (const Maybe<double> value = ParseDouble(*text)) return *value;
        TellUnreadable(gameSetting, *text);
    }
    return _innerGameSettingsService ? _innerGameSettingsService->GetDouble(gameSetting, defaultValue) : defaultValue;
}

}  // namespace Vandrel
