#pragma once

#include "foundation/accessor.h"

namespace Vandrel::Analytics {

// Sums what a game of some mode earned and spent, to tell analytics of it in one go.
class IHostCartTrackingService {
public:
    virtual ~IHostCartTrackingService() = default;
    virtual void SendTrackingEvents() = 0;  // and begins anew
    virtual void AddEarnEvent(const std::string& source, int amount) = 0;
    virtual void AddSpendCoinEvent(const std::string& source, int amount) = 0;
    virtual void AddUsePowerUpEvent(const std::string& source, int amount) = 0;
    virtual void SetReferral(const std::string& referral) = 0;
};

}  // namespace Vandrel::Analytics

namespace Vandrel::ServiceProvider {
inline constexpr Accessor<Analytics::IHostCartTrackingService> GetTrackingService{"ServiceProvider.GetTrackingService"};
}
