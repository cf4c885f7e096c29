#pragma once

#include "foundation/accessor.h"
#include "streams/time.h"

namespace Vandrel::Leagues {

// How long the player's season still runs, less than nothing once it is over; nothing while none is known.
class IGetSeasonRemainingTime {
public:
    virtual ~IGetSeasonRemainingTime() = default;
    virtual Maybe<TimeSpan> Execute() = 0;
};

// When to remind the player of a season's prize that waits. Kept until the prize is collected, so that each new plan of the
// reminders has the same moment.
class ISeasonUnclaimedRewardNotificationRepository {
public:
    virtual ~ISeasonUnclaimedRewardNotificationRepository() = default;
    virtual Maybe<DateTime> Get() = 0;
    virtual void Put(DateTime timestamp) = 0;
    virtual void Clear() = 0;
};

}  // namespace Vandrel::Leagues

namespace Vandrel::ActionsProvider {
inline constexpr Accessor<Leagues::IGetSeasonRemainingTime> GetSeasonRemainingTime{"ActionsProvider.GetSeasonRemainingTime"};
}
namespace Vandrel::RepositoryProvider {
inline constexpr Accessor<Leagues::ISeasonUnclaimedRewardNotificationRepository> SeasonUnclaimedRewardRepository{
    "RepositoryProvider.SeasonUnclaimedRewardRepository"};
}
