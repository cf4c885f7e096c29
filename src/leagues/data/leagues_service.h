#pragma once

#include "data/client.h"
#include "streams/subject.h"

namespace Vandrel::Leagues {

// What is known of the leagues, in this run of the game. Whatever is fetched is kept before its subscribers hear of it; a
// failure leaves what was known.
class RankingLeaguesService {
public:
    explicit RankingLeaguesService(PlatformRankingLeaguesService remote) : _remote(std::move(remote)) {}

    Observable<Platform::Season> FetchActualSeason();
    Observable<std::vector<Platform::ScoreEvent>> FetchScoreEventConfigurations();
    Observable<Platform::UserLeague> FetchCurrentUserLeague(const std::string& userId);
    // Also for who has joined; where a season waits to be collected, that one stays.
    Observable<Platform::UserLeague> JoinLeague(const std::string& userId);
    // None: they have been collected before, perhaps on another device.
    Observable<std::vector<Platform::Reward>> CollectRewards(const std::string& userId);

    const Maybe<Platform::Season>& GetActualSeason() const { return _season; }
    const Maybe<std::vector<Platform::ScoreEvent>>& GetScoreEventConfigurations() const { return _scoreEvents; }
    Maybe<Platform::UserLeague> GetCurrentUserLeague(const std::string& userId) const;

    // Each time a player's standing was read.
    Observable<Platform::UserLeague> OnUserLeague() const { return _standing.AsObservable(); }
    Observable<Unit> OnJoined() const { return _joined.AsObservable(); }  // each time somebody came into a league by JoinLeague

private:
    PlatformRankingLeaguesService _remote;
    Maybe<Platform::Season> _season;
    Maybe<std::vector<Platform::ScoreEvent>> _scoreEvents;
    std::map<std::string, Platform::UserLeague> _usersLeagues;
    Subject<Platform::UserLeague> _standing;
    Subject<Unit> _joined;
    Lifetime _life;
};

}  // namespace Vandrel::Leagues
