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

// In g along three axes. A machine without a sensor reads as lying still.
using Acceleration = std::array<float, 3>;

// Whatever differs by 2 g or more from where the readings have settled in about a second.
class ShakeService final : public IShakeService {
public:
    explicit ShakeService(std::function<Acceleration()> accelerometer) : _accelerometer(std::move(accelerometer)) {}
    Observable<Unit> OnShake() override;

private:
    std::function<Acceleration()> _accelerometer;
};

}  // namespace Vandrel::Device

namespace Vandrel::ServiceProvider {
inline constexpr Accessor<Device::IShakeService> ShakeDetectionService{"ServiceProvider.ShakeDetectionService"};
}
