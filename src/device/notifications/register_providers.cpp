#include "notifications/providers.h"

#include "backend/accessors.h"
#include "backend/feature.h"
#include "backend/server_time.h"
#include "leagues/season.h"
#include "lucky_spin/remaining_time.h"
#include "streams/scheduler.h"
#include "ui/home.h"
#include "users/profiles.h"

namespace Vandrel::Device {
namespace {

using Notifications = std::vector<ScheduledNotification>;

ScheduledNotification Season(const std::string& what, TimeSpan in) {
    return {"noti_season_" + what + "_title", "noti_season_" + what + "_txt", "art/tab-leagues", "gold", "leagues/open", in};
}

Notifications SeasonEnds() {
    if (!ServiceProvider::Feature()->IsRankingLeagueEnabled()) return {};
    const Maybe<TimeSpan> rest = ActionsProvider::GetSeasonRemainingTime()->Execute();
    const TimeSpan later = TimeSpan::FromMinutes(ServiceProvider::Feature()->SeasonRewardNotificationInterval());
    Notifications all{Season("started", UntilRewardReminder(*RepositoryProvider::SeasonUnclaimedRewardRepository(), rest, later, Clock::UtcNow()))};
    if (rest) all.insert(all.begin(), Season("ended", *rest));
    return all;
}

Notifications SeasonIsNearlyOver() {
    const auto feature = ServiceProvider::Feature();
    if (!feature->IsRankingLeagueEnabled()) return {};
    const Maybe<TimeSpan> rest = ActionsProvider::GetSeasonRemainingTime()->Execute();
    if (!rest) return {};
    return {Season("nearly_over", *rest - TimeSpan::FromMinutes(feature->SeasonEndingNotificationInterval()))};
}

Notifications FreeSpin() {
    if (!ServiceProvider::Feature()->IsLuckySpinEnabled()) return {};
    const int seconds = ServiceProvider::SpinRemainingTimeService()->GetRemainingSeconds();
    return {{"noti_free_spin_title", "noti_free_spin_text", "art/spin-button", "video", "luckyspin/open", TimeSpan::FromSeconds(seconds)}};
}

// Newcomers can't enter it yet.
bool IsTempleOpen() {
    const auto home = Ui::HomeTabBarInScene();
    return ServiceProvider::Feature()->IsTempleTrialEnabled() && home && home->IsOpen("LobbyEventsView");
}

Notifications Temple() {
    if (!IsTempleOpen()) return {};
    return TempleTrialNotifications(*ServiceProvider::TempleTrialNotificationService(), ActionsProvider::GetInitDailyChallengeDate()->Execute(),
                                    ServiceProvider::Feature()->TempleTrialResetTimeInHours(), ServiceProvider::LocalTimeProvider()->Now());
}

// Lives, as long as they can run out.
NotificationProvider Lives(const std::string& name, Notifications (*tell)(Economy::UserLive&, DateTime),
                           std::function<bool(Economy::UserLive&)> has) {
    return {name,
            [tell] {
                if (ActionsProvider::HasInfiniteLives()->Execute()) return Notifications();
                return tell(*ServiceProvider::UserLiveService()->Get(), Clock::UtcNow());
            },
            [has] { return !ActionsProvider::HasInfiniteLives()->Execute() && has(*ServiceProvider::UserLiveService()->Get()); }};
}

// For a game that was left open and forgotten.
NotificationProvider ComeBack(int days, const char* picture, const char* colour) {
    const std::string name = std::to_string(days) + "days", key = "TID_noti_qzv_" + name + "poke_";
    const ScheduledNotification reminder{key + "title", key + "message", picture, colour, "", TimeSpan::FromDays(days)};
    return {name, [reminder] { return Notifications{reminder}; }, [] { return true; }, true};
}

}  // namespace

std::vector<NotificationProvider> NotificationProviders() {
    const auto leagues = [] { return ServiceProvider::Feature()->IsRankingLeagueEnabled(); };
    const auto hasSpin = [] {
        return ServiceProvider::Feature()->IsLuckySpinEnabled() && ServiceProvider::SpinRemainingTimeService()->GetRemainingSeconds() <= 0;
    };
    // The date is there from the season's beginning.
    const auto prizeWaits = [leagues] {
        const Maybe<DateTime> reminder = leagues() ? RepositoryProvider::SeasonUnclaimedRewardRepository()->Get() : Nothing;
        return reminder && *reminder - Clock::UtcNow() <= TimeSpan::FromMinutes(ServiceProvider::Feature()->SeasonRewardNotificationInterval());
    };
    return {ComeBack(30, "art/bear-happy", "entertainment"),
            ComeBack(7, "art/porthole", "video"),
            {"season", SeasonEnds, prizeWaits},
            {"temple", Temple, IsTempleOpen},
            {"spin", FreeSpin, hasSpin},
            Lives("full lives", FullLivesNotification, [](Economy::UserLive& lives) { return lives.Quantity() >= lives.MaxQuantity(); }),
            Lives("first life", FirstLifeNotification, [](Economy::UserLive& lives) { return lives.HasLives(); }),
            {"season's end", SeasonIsNearlyOver, leagues},
            ComeBack(3, "art/rabbit-happy", "sport"),
            ComeBack(2, "art/globe", "science"),
            ComeBack(1, "art/fox-happy", "geography")};
}

}  // namespace Vandrel::Device
