#include "device/register.h"

#include "foundation/wiring.h"
#include "register_parts.h"
#include "spare/shake_service.h"

namespace Vandrel::Device {

void RegisterDevice() {
    RegisterNotifications();
    RegisterRating();
    RegisterConsent();
    Singleton<ShakeService>(ServiceProvider::ShakeDetectionService, [] {
        return std::make_shared<ShakeService>([] { return Acceleration{0, 0, -1}; });
    });
}

}  // namespace Vandrel::Device
