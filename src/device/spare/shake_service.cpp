#include "spare/shake_service.h"

#include "streams/scheduler.h"

namespace Vandrel::Device {

Observable<Unit> ShakeService::OnShake() {
    return Observable<Unit>::Defer([read = _accelerometer] {
        constexpr float threshold = 2, followsByFrame = 1 / 60.0f;
        const auto settled = std::make_shared<Acceleration>(read());
        return EveryUpdate()
            .Where([=] {
                const Acceleration now = read();
                float square = 0;
                for (std::size_t axis = 0; axis < now.size(); ++axis) {
                    float& rest = (*settled)[axis];
                    rest += (now[axis] - rest) * followsByFrame;
                    square += (now[axis] - rest) * (now[axis] - rest);
                }
                return square >= threshold * threshold;
            })
            .AsUnit();
    });
}

}  // namespace Vandrel::Device
