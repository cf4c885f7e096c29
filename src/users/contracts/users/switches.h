#pragma once

#include "backend/game_settings.h"

namespace Vandrel::Users {

// Services that this machine can reach to sign players in: "facebook", "google", "apple". Whoever brings a provider for one
// adds it here; the others aren't offered, whatever the server says.
inline std::set<std::string>& SignInServices() {
    static std::set<std::string> services;
    return services;
}

}  // namespace Vandrel::Users

namespace Vandrel::Switches {

inline bool SignInWith(IGameSettingsService& settings, const std::string& service) {
    return Users::SignInServices().contains(service) && settings.GetBool("users_ui_" + service + "_on", true);
}

}  // namespace Vandrel::Switches
