#pragma once

#include "foundation/accessor.h"

namespace Vandrel::Economy {

// Counts the player's sessions, also over restarts.
class ISessionCountService {
public:
    virtual ~ISessionCountService() = default;
    virtual void AddOne() = 0;
    virtual int Get() = 0;
};

}  // namespace Vandrel::Economy

namespace Vandrel::ServiceProvider {
inline constexpr Accessor<Economy::ISessionCountService> GetSessionCountForShowPIAP{"ServiceProvider.GetSessionCountForShowPIAP"};
}
