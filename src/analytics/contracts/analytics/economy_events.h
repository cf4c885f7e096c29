#pragma once

#include "foundation/accessor.h"
#include "foundation/analytic_event.h"

namespace Vandrel::Analytics {

// What analytics hears about coins, lives and power-ups. Builds events and publishes none.
class IEconomyEventsProvider {
public:
    virtual ~IEconomyEventsProvider() = default;
    virtual EventPtr EarnCurrency(const std::string& resource, std::int64_t amount, const std::string& source, const std::string& referral) = 0;
    virtual EventPtr SpendCurrency(const std::string& resource, std::int64_t amount, const std::string& source, const std::string& referral) = 0;
    virtual EventPtr WalletError() = 0;
    virtual EventPtr EarnPowerUp(const std::string& resource, std::int64_t amount, const std::string& source, const std::string& referral) = 0;
    virtual EventPtr EarnLives(const std::string& resource, std::int64_t amount, const std::string& source, const std::string& referral) = 0;
    virtual EventPtr SpendLives(const std::string& resource, std::int64_t amount, int levelId, const std::string& source,
                                const std::string& referral) = 0;
    virtual EventPtr SpendPowerUp(const std::string& resource, std::int64_t amount, const std::string& source, const std::string& referral) = 0;
};

class EconomyEventsProvider final : public IEconomyEventsProvider {
public:
    EventPtr EarnCurrency(const std::string& resource, std::int64_t amount, const std::string& source, const std::string& referral) override;
    EventPtr SpendCurrency(const std::string& resource, std::int64_t amount, const std::string& source, const std::string& referral) override;
    EventPtr WalletError() override;
    EventPtr EarnPowerUp(const std::string& resource, std::int64_t amount, const std::string& source, const std::string& referral) override;
    EventPtr EarnLives(const std::string& resource, std::int64_t amount, const std::string& source, const std::string& referral) override;
    EventPtr SpendLives(const std::string& resource, std::int64_t amount, int levelId, const std::string& source,
                        const std::string& referral) override;
    EventPtr SpendPowerUp(const std::string& resource, std::int64_t amount, const std::string& source, const std::string& referral) override;
};

}  // namespace Vandrel::Analytics

namespace Vandrel::EventProvider {
inline constexpr Accessor<Analytics::IEconomyEventsProvider> EconomyEventsProvider{"EventProvider.EconomyEventsProvider"};
}
