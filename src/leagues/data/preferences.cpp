#include "data/preferences.h"

#include "backend/player_prefs.h"
#include "foundation/numbers.h"
#include "users/user_account.h"

namespace Vandrel::Leagues {
namespace {

constexpr const char* CollectedKey = "ranking_rewards_collected_count";

}  // namespace

std::string PlayerPrefsSeasonUnclaimedRewardRepository::GetKey() const { return _account->GetUserId().Value + "_hasUnclaimedSeasonRewards"; }

// A damaged date counts as none.
Maybe<DateTime> PlayerPrefsSeasonUnclaimedRewardRepository::Get() {
    const Maybe<std::int64_t> ticks = ParseLong(_userPlayerPrefs->GetString(GetKey(), ""));
    if (!ticks || *ticks <= 0 || *ticks > DateTime::Max().Ticks()) return Nothing;
    return DateTime(*ticks);
}
void PlayerPrefsSeasonUnclaimedRewardRepository::Put(DateTime timestamp) { _userPlayerPrefs->Set(GetKey(), std::to_string(timestamp.Ticks())); }
void PlayerPrefsSeasonUnclaimedRewardRepository::Clear() { _userPlayerPrefs->Set(GetKey(), ""); }

int PlayerPrefsRewardsCollectedCountRepository::Get() { return _userPlayerPrefs->GetInt(CollectedKey, 0); }
void PlayerPrefsRewardsCollectedCountRepository::Increment() { _userPlayerPrefs->Set(CollectedKey, Get() + 1); }
void PlayerPrefsRewardsCollectedCountRepository::Clear() { _userPlayerPrefs->Delete(CollectedKey); }

}  // namespace Vandrel::Leagues
