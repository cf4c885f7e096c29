#pragma once

#include "foundation/event.h"
#include "missions/feedback.h"

namespace Vandrel::Missions {

struct WQOMissionSlot {
    std::string Id;
    Maybe<WQOMission> Mission;  // nothing: the slot waits for its next one
    int CooldownTime = 0;
    bool operator==(const WQOMissionSlot&) const = default;
};

// The missions that the player has now.
class IGetMissionSlotsService {
public:
    virtual ~IGetMissionSlotsService() = default;
    virtual Observable<std::vector<WQOMissionSlot>> GetSlots() = 0;  // one list, in the order of the screen
    virtual Observable<WQOMission> GetDeepCopyMissions() = 0;        // those of the slots, one after another; may be none
};

// The player has got what a mission pays.
class MissionClaimedEvent final : public Event {
public:
    explicit MissionClaimedEvent(WQOMission mission) : Mission(std::move(mission)) {}
    const WQOMission Mission;
};

}  // namespace Vandrel::Missions

namespace Vandrel::ServiceProvider {
inline constexpr Accessor<Missions::IGetMissionSlotsService> GetMissionSlotsService{"ServiceProvider.GetMissionSlotsService"};
}
