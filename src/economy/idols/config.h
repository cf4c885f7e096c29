#pragma once

#include "backend/feature.h"
#include "backend/game_settings.h"

namespace Vandrel::Idols {

// The switches and figures of idols, read anew on each call.
class IdolsConfig {
public:
    explicit IdolsConfig(std::shared_ptr<IGameSettingsService> settings) : _settings(std::move(settings)) {}

    bool AreIdolsEnabled() const { return Is(Feature::IdolsEnabled); }
    bool AreIdolsRechargeEnabled() const { return Is(Feature::IdolsRechargeEnabled) && AreIdolsEnabled(); }  // by videos
    bool AreIdolsRechargeByFoodEnabled() const { return Is(Feature::IdolsRechargeByFoodEnabled); }
    bool UnlockableIdolsEnabled() const { return Is(Feature::IdolsUnlockableEnabled) && AreIdolsEnabled(); }  // else everybody has one
    int GetLevelToUnlock() const { return _settings->GetInt(Feature::IdolsLevelToUnlock, 5); }

    int GetIdolsMaxEnergy() const { return _settings->GetInt(Feature::IdolsMaxEnergy, 10); }
    int GetIdolsCostPerUse() const { return _settings->GetInt(Feature::IdolsCostPerUse, 5); }
    int GetIdolsVRChargeAmount() const { return _settings->GetInt(Feature::IdolsVRChargeAmount, 15); }
    int GetIdolsFoodChargeAmount() const { return _settings->GetInt(Feature::IdolsFoodChargeAmount, 5); }
    TimeSpan GetIdolFoodRechargeCooldown() const { return TimeSpan::FromSeconds(_settings->GetInt(Feature::IdolsFoodChargeCooldown, 86000)); }

private:
    bool Is(const char* setting) const { return _settings->GetBool(setting, false); }
    std::shared_ptr<IGameSettingsService> _settings;
};

}  // namespace Vandrel::Idols
