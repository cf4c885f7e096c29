#include "lives/lives_gate.h"

#include "ads/ads_provider.h"
#include "audio/audio.h"
#include "backend/game_settings.h"
#include "backend/player_prefs.h"
#include "board/game_events.h"
#include "foundation/event_parameters.h"
#include "lives/user_lives.h"
#include "shell/waiting.h"
#include "streams/scheduler.h"
#include "ui/default_popup.h"

namespace Vandrel::Economy {
namespace {

constexpr int DefaultExtraLifePrice = 300;
constexpr TimeSpan Patience = TimeSpan::FromSeconds(1);

ModifyResourceEvent OfOne(const char* resource, std::int64_t amount, ResourceEventOperation operation, const char* source) {
    return {{{resource, amount, Nothing}}, operation, source, "extra_life"};
}

}  // namespace

bool HasInfiniteLives::Execute() {
    if (_settings->GetBool("InfiniteLives", false)) return true;
    if (!_settings->GetBool("infinitelives_by_time_enabled", false)) return false;
    std::string start = _prefs->GetString(StartKey, "");
    std::replace(start.begin(), start.end(), ' ', 'T');
    const Maybe<DateTime> since = DateTime::Parse(start);
    return since && Clock::UtcNow() - *since < TimeSpan::FromSeconds(_settings->GetInt("infinitelives_time_in_seconds", 7200));
}

bool LevelIsFree::Execute() { return _prefs->GetBool(LevelIsFreeKey, _now->Execute()); }

int NoMoreLivesUserResources::ExtraLifePrice() const { return _settings->GetInt("extra_life_price", DefaultExtraLifePrice); }

Observable<bool> NoMoreLivesUserResources::HasLivesToPlay() const {
    const auto has = [](const std::vector<QlvUserResource>& all) { return FindResource(all, "lives").Amount > 0; };
    return _resources->GetUserResources().Select(has).SelectMany([resources = _resources, has](bool known) {
        if (known) return Observable<bool>::Return(true);
        resources->ResetCache();  // one may have come since the last look
        return resources->GetUserResources().Select(has);
    });
}

Observable<DateTime> NoMoreLivesUserResources::NextLifeAt() const {
    return _resources->GetUserResources().Select([](const std::vector<QlvUserResource>& all) {
        const std::int64_t seconds = FindResource(all, "lives").RemainingTime.ValueOr(SecondsPerLife);
        return Clock::UtcNow().AddSeconds(static_cast<double>(std::max<std::int64_t>(seconds, 1)));
    });
}

Observable<bool> NoMoreLivesUserResources::CanAffordLivePurchase(int extraLifePrice) const {
    return _resources->GetUserResources().Select(
        [extraLifePrice](const std::vector<QlvUserResource>& all) { return FindResource(all, "coins").CanAfford(extraLifePrice); });
}

Observable<Unit> NoMoreLivesUserResources::BuyOneLife(int extraLifePrice) const {
    return _resources->Apply({OfOne("coins", extraLifePrice, ResourceEventOperation::Decrement, "extra_life"),
                              OfOne("lives", 1, ResourceEventOperation::Increment, "extra_life")});
}

Observable<Unit> NoMoreLivesUserResources::AddLifeForVideo() const {
    return Observable<Unit>::Defer([resources = _resources] {
        resources->ModifyResource(OfOne("lives", 1, ResourceEventOperation::Increment, "extra_life_video"));
        return resources->GetUserResources().AsUnit().OrLog().DefaultIfEmpty();  // a read waits for the change
    });
}

bool AdsNoMoreLives::IsNoMoreLivesAvailable() const {
    return _settings->GetBool("video_reward_in_out_of_lives", false) && _ads->IsAvailable(Ads::AdsSpaceId::RewardedLife);
}

Observable<bool> AdsNoMoreLives::ShowVideoReward() const {
    return _ads->Show(Ads::AdsSpaceId::RewardedLife, "extra_life_video")
        .Do([notifyEvent = _notifyEvent](bool watched) {
            if (!watched) return;
            notifyEvent->Execute(AnalyticEvent::With(AnalyticType::Monetization, "video_reward", false,
                                                     {{"placement", Ads::AdsSpaceId::RewardedLife}, {"game_mode", "no_more_life"}}));
        })
        .DoOnError([messages = _messages] {
            const Ui::Message none{.title = "video_reward_unavailable_title",
                                   .message = "video_reward_noavailable",
                                   .neutralLabel = "TID_accept",
                                   .goBackWhenOutAnim = true,
                                   .useOverlay = false};
            messages->Show(none).Subscribe(ForTheProcess);
        })
        .DoOnTerminate([audio = _audio] { audio->PlayDashboardMusic(); });
}

// Who had some left at the last look waits no longer for a slow server. The one that was spent last may not be counted yet.
Observable<bool> ValidateUserLives::Invoke() {
    return Observable<bool>::Defer([infinite = _infinite, lives = _lives, lastKnown = _lastKnown] {
        if (infinite->Execute()) return Observable<bool>::Return(true);
        if (lastKnown->Get()->Quantity() <= 1) return lives->HasLivesToPlay();
        return lives->HasLivesToPlay().Merge(Timer(Patience).Select([] { return true; })).Take(1);
    });
}

Observable<bool> TryToPurchaseLives::Execute(int boardId, int levelId) {
    return Shell::Awaited(_validator->Invoke(), Shell::ShowSpinner)
        .SelectMany([=, popup = _popup, lives = _lives, notifyEvent = _notifyEvent](bool mayPlay) {
            if (mayPlay) return Observable<bool>::Return(true);
            return lives->NextLifeAt().SelectMany(popup).Do([=] { notifyEvent->Execute(Board::GameEventProvider::OutOfLives(boardId, levelId)); });
        });
}

}  // namespace Vandrel::Economy
