#pragma once

#include "foundation/accessor.h"
#include "streams/observable.h"

namespace Vandrel::Device {

// Asks now and then whether the player likes the game.
class IAppRaterService {
public:
    virtual ~IAppRaterService() = default;
    virtual void RegisterWinLevelEvent() = 0;
    virtual Observable<bool> ShowPreRater() = 0;  // once it has closed; false at once when it isn't time
};

}  // namespace Vandrel::Device

namespace Vandrel::ServiceProvider {
inline constexpr Accessor<Device::IAppRaterService> AppRaterService{"ServiceProvider.AppRaterService"};
}
