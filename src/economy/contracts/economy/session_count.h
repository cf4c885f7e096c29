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
// Runs an action on the first call in a run of the program, if there were enough sessions by then; later calls do nothing.
class ISessionCountForAction {
public:
    virtual ~ISessionCountForAction() = default;
    virtual void Execute(const std::function<void()>& actionToCall) = 0;
};

}  // namespace Vandrel::Economy

namespace Vandrel::ServiceProvider {
inline constexpr Accessor<Economy::ISessionCountService> GetSessionCountForShowPIAP{"ServiceProvider.GetSessionCountForShowPIAP"};
}
namespace Vandrel::ActionsProvider {
inline constexpr Accessor<Economy::ISessionCountForAction> GetSessionCountForActionShowPiap{"ActionsProvider.GetSessionCountForActionShowPiap"};
}
