#pragma once

#include "streams/maybe.h"
#include "streams/time.h"

// The leagues as the platform tells of them.
namespace Vandrel::Leagues::Platform {

struct Reward {
    std::string Id;  // as the player's resources are named
    int Amount = 0;
    bool operator==(const Reward&) const = default;
};
// A range of places and what it earns.
struct Tier {
    std::string Id;
    std::vector<Reward> Rewards;
};
struct League {
    std::string Id, Name;
    int PrefabId = 0;
    std::vector<Tier> Tiers;
};
struct Season {
    std::int64_t Id = 0;
    std::vector<League> Leagues;  // the lowest first
    DateTime StartDate, EndDate;
};
struct ScoreEvent {
    std::string Id;
    int Score = 0;
};
struct UserPosition {
    std::string UserId, UserName;
    int Score = 0;
    std::string TierId;
    int Position = 0;  // from 1
    std::string PictureUrl;
    bool operator==(const UserPosition&) const = default;
};
// The league that a range of places moves to, and the place that bounds the range.
struct LeaguePromotion {
    std::string Id, Name;
    int PrefabId = 0;
    int Threshold = 0;
};

enum class Status { PENDING_JOIN, IN_PROGRESS, PENDING_COLLECT };
enum class PromotionStatus { DESCENDS, REMAINS, ASCENDS };

// How a player stands.
struct UserLeague {
    std::int64_t SeasonId = 0;
    Platform::Status Status = Status::PENDING_JOIN;
    TimeSpan SeasonEnds;  // on the main loop's clock: the device's calendar may be wrong
    std::vector<UserPosition> UserPositions;
    Maybe<Platform::League> League;
    Maybe<LeaguePromotion> AscendPromotion, DescendPromotion;

    bool HasStatus(Platform::Status status) const { return Status == status; }
    TimeSpan RemainingTime() const;                                        // less than nothing once the season is over
    const UserPosition* GetUserPosition(const std::string& userId) const;  // null for who isn't listed
    PromotionStatus GetPromotionStatus(const std::string& userId) const;
    Maybe<LeaguePromotion> GetUserLeaguePromotion(const std::string& userId) const;  // none for who stays
    Maybe<std::string> GetPromotionLeagueNameFor(const std::string& userId) const;   // of the league that comes next
    std::vector<Reward> GetRewards(const std::string& userId) const;                 // of the player's place
};

class RankingLeaguesException : public std::runtime_error {
public:
    using std::runtime_error::runtime_error;
};
class SeasonNotFoundException final : public RankingLeaguesException {
    using RankingLeaguesException::RankingLeaguesException;
};
class UserAlreadyJoinedException final : public RankingLeaguesException {
    using RankingLeaguesException::RankingLeaguesException;
};
class UserNotInARankingException final : public RankingLeaguesException {
    using RankingLeaguesException::RankingLeaguesException;
};
class SeasonNotFinishedException final : public RankingLeaguesException {
    using RankingLeaguesException::RankingLeaguesException;
};
class NoActiveSeasonException final : public RankingLeaguesException {
    using RankingLeaguesException::RankingLeaguesException;
};

}  // namespace Vandrel::Leagues::Platform
