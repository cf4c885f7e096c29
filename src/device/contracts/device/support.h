#pragma once

#include "foundation/accessor.h"

namespace Vandrel::Device {

// Opens the makers' help page in the browser. It is told who asks, and on what device.
class IOpenSupport {
public:
    virtual ~IOpenSupport() = default;
    virtual void Execute() = 0;
};

}  // namespace Vandrel::Device

namespace Vandrel::ActionsProvider {
inline constexpr Accessor<Device::IOpenSupport> OpenSupport{"ActionsProvider.OpenSupport"};
}
