#pragma once

#include "foundation/accessor.h"
#include "foundation/json_record.h"

namespace Vandrel::Device {

// What advertisements may do, and whoever serves them. What isn't allowed isn't recorded.
struct AdPermissions {
    bool AdsThatSuit = false;  // learn from what the player taps and plays
    bool CountingAds = false;  // hear which ones were shown, and what came of it
    void Fields(JsonFields& f) { f("ads", AdsThatSuit)("count", CountingAds); }
};

class IAdConsent {
public:
    virtual ~IAdConsent() = default;
    virtual AdPermissions Allowed() const = 0;  // as of now: nothing until the player has said so
};

}  // namespace Vandrel::Device

namespace Vandrel::ServiceProvider {
inline constexpr Accessor<Device::IAdConsent> AdConsent{"ServiceProvider.AdConsent"};
}
