#include "backend/accessors.h"
#include "backend/kept_requests.h"
#include "backend/platform_services.h"
#include "backend/settings.h"
#include "data/league_watch.h"
#include "data/leagues_service.h"
#include "data/trophies.h"
#include "foundation/event.h"
#include "leagues/register.h"
#include "logged_in_player.h"
#include "shell/events.h"
#include "users/user_account.h"

namespace Vandrel::Leagues {
namespace {

using namespace Platform;

// A player at the real server, on the last evening of a season.
struct LastEvening : LoggedInPlayer {
    std::shared_ptr<RankingLeaguesService> leagues;
    std::shared_ptr<RankingLeagueServiceAdapter> backend;
    std::shared_ptr<LeagueWatch> watch;
    std::string waiting;  // what the tab was told of waiting prizes, one after the other

    LastEvening() : LoggedInPlayer(RegisterLeagues) {
        MainLoop::SetUtc(DateTime(2026, 5, 11, 3, 50));  // the season ends at 4
        Begin();
        EventsProvider::On<Shell::UnclaimedSeasonRewardsEvent>().Subscribe(
            life,
            [this](const std::shared_ptr<const Shell::UnclaimedSeasonRewardsEvent>& event) { waiting += std::to_string(event->rewardsToClaim); });
    }
    // What is only in memory begins anew.
    void Begin() {
        RestartGame();
        leagues = std::make_shared<RankingLeaguesService>(PlatformRankingLeaguesService(ServiceProvider::PlatformServices()));
        backend = std::make_shared<RankingLeagueServiceAdapter>(ServiceProvider::WebClient(), ServiceProvider::KeptRequests());
        watch = std::make_shared<LeagueWatch>(leagues, backend, ServiceProvider::PlatformUserAccountServiceAdapter(), EventsProvider::NotifyEvent());
        watch->Start();
    }
    std::string Me() const { return Users::SessionManager::Default()->UserId(); }
    int Score() {
        const UserLeague standing = Get(leagues->FetchCurrentUserLeague(Me()), 15);
        const UserPosition* mine = standing.GetUserPosition(Me());
        return mine ? mine->Score : -1;
    }
};

TEST_F(LastEvening, TrophiesSurviveAKillAndCountOnce) {
    Get(watch->Begin());
    EXPECT_EQ(Score(), 0);
    backend->SendEvent(Me(), "CORRECT_ANSWER", 3);
    Settle();
    EXPECT_EQ(leagues->GetCurrentUserLeague(Me())->GetUserPosition(Me())->Score, 3) << "the table doesn't follow by itself";

    server.reset();
    backend->SendEvent(Me(), "CORRECT_ANSWER", 4);
    backend->SendEvent(Me(), "MAP_COMPLETE", 1);
    Begin();
    SwitchOnServer();
    Begin();
    Get(ServiceProvider::KeptRequests()->SendWhatIsLeft(), 15);
    EXPECT_EQ(Score(), 27);
}

TEST_F(LastEvening, TheEndIsToldAndItsPrizePaidOnceWhateverGetsLost) {
    Get(watch->Begin());
    for (int level = 0; level < 4; ++level) backend->SendEvent(Me(), "CORRECT_ANSWER", 20);
    Settle();
    EXPECT_EQ(std::exchange(waiting, ""), "00000");
    Pass(601);
    EXPECT_EQ(waiting, "11") << "once for the clock, once for the server's word";
    EXPECT_TRUE(watch->PrizeWaits());
    EXPECT_EQ(leagues->GetActualSeason()->Id, leagues->GetCurrentUserLeague(Me())->SeasonId + 1) << "the cards show the old season's prizes";
    EXPECT_EQ(Get(watch->Begin()), Unit()) << "a login in between";
    EXPECT_TRUE(leagues->GetCurrentUserLeague(Me())->HasStatus(Status::PENDING_COLLECT));

    const std::int64_t coins = Ledger().at("coins");
    {
        Lifetime killed;  // before the answer comes
        leagues->CollectRewards(Me()).Subscribe(killed);
        Settle();
    }
    const std::vector<Reward> rewards = Get(leagues->CollectRewards(Me()));
    ASSERT_EQ(error, "");
    EXPECT_EQ(rewards.front(), (Reward{"coins", 300}));
    EXPECT_EQ(Ledger().at("coins"), coins + 300);

    EXPECT_EQ(Get(leagues->JoinLeague(Me())).League->Name, "APPRENTICE_II");
    EXPECT_FALSE(watch->PrizeWaits());
    EXPECT_EQ(waiting.back(), '0');
    EXPECT_TRUE(Get(leagues->CollectRewards(Me())).empty());
    EXPECT_EQ(error, "") << "nobody is kept at a prize that has been collected, perhaps on another device";
}

TEST_F(LastEvening, WhoIsCutOffAtTheEndIsToldLater) {
    Get(watch->Begin());
    server.reset();
    Pass(700);
    EXPECT_TRUE(leagues->GetCurrentUserLeague(Me())->HasStatus(Status::IN_PROGRESS));
    SwitchOnServer();
    Pass(80);
    EXPECT_TRUE(leagues->GetCurrentUserLeague(Me())->HasStatus(Status::PENDING_COLLECT)) << "the table stays as it was until it's opened again";
}

}  // namespace
}  // namespace Vandrel::Leagues
