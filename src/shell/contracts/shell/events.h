#pragma once

#include "foundation/event.h"

// What the application tells on the program's one stream of events. See also Translation::LanguageChangedEvent and
// Economy::RewardCallbackEvent.
namespace Vandrel::Shell {

class SettingsClosedEvent final : public Event {
public:
    SettingsClosedEvent() : Event("settings_popup_closed") {}
};

// The season's end left something to collect; 0: it has been collected.
class UnclaimedSeasonRewardsEvent final : public Event {
public:
    explicit UnclaimedSeasonRewardsEvent(int rewardsToClaim) : Event("season_ended_with_rewards"), rewardsToClaim(rewardsToClaim) {}
    const int rewardsToClaim;
};

class RegionChangedEvent final : public Event {
public:
    explicit RegionChangedEvent(std::string region) : Event("region_changed"), Region(std::move(region)) {}
    const std::string Region;
};

}  // namespace Vandrel::Shell
