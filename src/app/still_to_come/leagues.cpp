/*
 * Hands Fallback inert versions of the league actions and repositories. Grants do nothing, queries
 * answer Nothing or zero, and whatever is put or counted is dropped, so a later read gives the
 * same answer as the first.
 */
#include "wiring.h"

#include "foundation/wiring.h"
#include "leagues/current_league.h"
#include "leagues/season.h"
#include "leagues/trophies.h"

namespace Vandrel {
namespace {

// Leagues: nobody is in one.
const Observable<Unit> done = Observable<Unit>::Return({});

struct NoTrophies final : Leagues::IGrantTrophiesAction {
    void Execute(const std::string&) override {}
};
struct NoLevelTrophies final : Leagues::IGrantLevelCompletedTrophiesAction {
    void Execute(int) override {}
};
// Answers with a ready Unit, so that a caller who chains on the trophies having been shown goes on
// at once.
struct NoTrophiesToShow final : Leagues::IShowEarnedTrophiesAction {
    Observable<Unit> Execute() override { return done; }
};
struct NoLeague final : Leagues::IGetCurrentUserLeague {
    Maybe<Leagues::League> Execute(const std::string&) override { return Nothing; }
};
struct NoSeason final : Leagues::IGetSeasonRemainingTime {
    Maybe<TimeSpan> Execute() override { return Nothing; }
};
// Put keeps nothing: Get answers Nothing even right after it.
struct NoPrizeWaits final : Leagues::ISeasonUnclaimedRewardNotificationRepository {
    Maybe<DateTime> Get() override { return Nothing; }
    void Put(DateTime) override {}
    void Clear() override {}
};
// The count stays 0 however often Increment is called, so Clear has nothing to undo.
struct NoPrizeCollected final : Leagues::IRewardsCollectedCountRepository {
    int Get() override { return 0; }
    void Increment() override {}
    void Clear() override {}
};

const Neutral leagues([] {
    Fallback<NoTrophies>(ActionsProvider::GrantTrophiesAction);
    Fallback<NoLevelTrophies>(ActionsProvider::GrantLevelCompletedTrophies);
    Fallback<NoTrophiesToShow>(ActionsProvider::ShowEarnedTrophies);
    Fallback<NoLeague>(ActionsProvider::GetCurrentUserLeague);
    Fallback<NoSeason>(ActionsProvider::GetSeasonRemainingTime);
    Fallback<NoPrizeWaits>(RepositoryProvider::SeasonUnclaimedRewardRepository);
    Fallback<NoPrizeCollected>(RepositoryProvider::RewardsCollectedCountRepository);
});

}  // namespace
}  // namespace Vandrel
