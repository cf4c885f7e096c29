#pragma once

#include "foundation/accessor.h"
#include "streams/observable.h"

namespace Vandrel::Device {

// One item for each frame in which the device is shaken.
class IShakeService {
public:
    virtual ~IShakeService() = default;
    virtual Observable<Unit> OnShake() = 0;
};

}  // namespace Vandrel::Device

namespace Vandrel::ServiceProvider {
inline constexpr Accessor<Device::IShakeService> ShakeDetectionService{"ServiceProvider.ShakeDetectionService"};
}
