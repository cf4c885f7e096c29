/*
 * Keeps separate sums for what was earned, for coins spent and for power-ups used, behind an
 * interface that is reached through the accessor at the end. The Add methods change nothing but
 * these sums; events go out when SendTrackingEvents is called. The referral is read at that
 * moment, so it has to be set before sending, not before adding.
 */
#pragma once

#include "foundation/accessor.h"

namespace Vandrel {
// A forward declaration is enough, since the class below holds no more than a shared_ptr to it.
class INotifyEvent;
}

namespace Vandrel::Analytics {

class IEconomyEventsProvider;

// Sums what a game of some mode earned and spent, to tell analytics of it in one go.
class IHostCartTrackingService {
public:
    virtual ~IHostCartTrackingService() = default;
    virtual void SendTrackingEvents() = 0;  // and begins anew
    // The source given here goes out as the resource that was earned.
    virtual void AddEarnEvent(const std::string& source, int amount) = 0;
    virtual void AddSpendCoinEvent(const std::string& source, int amount) = 0;
    virtual void AddUsePowerUpEvent(const std::string& source, int amount) = 0;
    // Stays after sending, so the next batch carries it too until another one is set.
    virtual void SetReferral(const std::string& referral) = 0;
};

class HostCartTrackingService final : public IHostCartTrackingService {
public:
    HostCartTrackingService(std::shared_ptr<INotifyEvent> notifyEvent, std::shared_ptr<IEconomyEventsProvider> economyEvents)
        : _notifyEvent(std::move(notifyEvent)), _economyEvents(std::move(economyEvents)) {}
    void SendTrackingEvents() override;
    void AddEarnEvent(const std::string& source, int amount) override { Add(_earned, source, amount); }
    void AddSpendCoinEvent(const std::string& source, int amount) override { Add(_coinsSpent, source, amount); }
    void AddUsePowerUpEvent(const std::string& source, int amount) override { Add(_powerUpsUsed, source, amount); }
    void SetReferral(const std::string& referral) override { _referral = referral; }

private:
    using Sums = std::vector<std::pair<std::string, int>>;  // in the order in which they began
    static void Add(Sums& sums, const std::string& key, int amount);
    std::shared_ptr<INotifyEvent> _notifyEvent;
    std::shared_ptr<IEconomyEventsProvider> _economyEvents;
    Sums _earned, _coinsSpent, _powerUpsUsed;
    std::string _referral;
};

}  // namespace Vandrel::Analytics

namespace Vandrel::ServiceProvider {
inline constexpr Accessor<Analytics::IHostCartTrackingService> GetTrackingService{"ServiceProvider.GetTrackingService"};
}
