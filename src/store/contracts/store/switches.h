#pragma once

#include "backend/game_settings.h"

namespace Vandrel::Switches {

inline bool Shop(IGameSettingsService& settings) { return settings.GetBool("shop_feature", true); }
inline bool MiniShop(IGameSettingsService& settings) { return settings.GetBool("enable_minishop", true); }  // opens where coins are short
inline bool ProgressiveOffer(IGameSettingsService& settings) { return settings.GetBool("enable_progressive_iap", false); }
inline bool ProgressiveOfferOpensItself(IGameSettingsService& settings) { return settings.GetBool("open_piap_in_gameplay", false); }
inline int LevelOfProgressiveOffer(IGameSettingsService& settings, int byDefault) {
    return settings.GetInt("needed_level_to_open_piap_pop_up", byDefault);
}
inline bool StarterPackOnHome(IGameSettingsService& settings) { return settings.GetBool("starter_pack_home_enabled", true); }

}  // namespace Vandrel::Switches
