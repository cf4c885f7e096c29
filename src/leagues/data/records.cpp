#include "data/records.h"

#include "streams/scheduler.h"

namespace Vandrel::Leagues::Platform {

TimeSpan UserLeague::RemainingTime() const { return SeasonEnds - Clock::Now(); }

const UserPosition* UserLeague::GetUserPosition(const std::string& userId) const {
    const auto found = std::find_if(UserPositions.begin(), UserPositions.end(), [&](const UserPosition& one) { return one.UserId == userId; });
    return found == UserPositions.end() ? nullptr : &*found;
}

// In a small league both bounds may take in the same place: it falls.
PromotionStatus UserLeague::GetPromotionStatus(const std::string& userId) const {
    const UserPosition* position = GetUserPosition(userId);
    if (!position) return PromotionStatus::REMAINS;
    if (DescendPromotion && position->Position >= DescendPromotion->Threshold) return PromotionStatus::DESCENDS;
    if (AscendPromotion && position->Position <= AscendPromotion->Threshold) return PromotionStatus::ASCENDS;
    return PromotionStatus::REMAINS;
}

Maybe<LeaguePromotion> UserLeague::GetUserLeaguePromotion(const std::string& userId) const {
    switch (GetPromotionStatus(userId)) {
        case PromotionStatus::DESCENDS: return DescendPromotion;
        case PromotionStatus::ASCENDS: return AscendPromotion;
        case PromotionStatus::REMAINS: break;
    }
    return Nothing;
}

Maybe<std::string> UserLeague::GetPromotionLeagueNameFor(const std::string& userId) const {
    if (const Maybe<LeaguePromotion> next = GetUserLeaguePromotion(userId)) return next->Name;
    return League ? Maybe<std::string>(League->Name) : Nothing;
}

std::vector<Reward> UserLeague::GetRewards(const std::string& userId) const {
    const UserPosition* position = GetUserPosition(userId);
    if (!position || !League) return {};
    for (const Tier& tier : League->Tiers)
        if (tier.Id == position->TierId) return tier.Rewards;
    return {};
}

}  // namespace Vandrel::Leagues::Platform
