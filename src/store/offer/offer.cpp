#include "offer/offer.h"

#include "ads/ads_provider.h"
#include "backend/platform_services.h"
#include "backend/try_again.h"
#include "foundation/analytic_event.h"
#include "foundation/event_parameters.h"
#include "shop/till.h"
#include "shop/waiting.h"
#include "streams/scheduler.h"
#include "users/user_account.h"

namespace Vandrel::Store {
namespace {

constexpr const char* Referral = "progressive_iap";
constexpr int OK = 200, NoContent = 204;
constexpr TimeSpan NoneIsRemembered = TimeSpan::FromMinutes(10);

std::vector<ProductItem> RewardsIn(const HttpWebResponse& response) {
    std::vector<ProductItem> rewards;
    if (response.StatusCode == NoContent) return rewards;
    for (const JsonObject& one : response.BodyAsJsonObject().GetJsonArray("rewards").Objects())
        rewards.push_back({one.GetString("item"), one.GetInt("amount")});
    return rewards;
}

}  // namespace

// What was paid for without a connection moves it on, too.
ProgressiveOffer::ProgressiveOffer(Parts parts) : _parts(std::move(parts)) {
    _parts.purchases->OnCredited().Subscribe(_life, [this](const Credited& sold) {
        if (sold.Product.IsSoldOnce()) Forget();
    });
}

void ProgressiveOffer::Forget() {
    _read = {};
    ++_moves;
    _movedOn.OnNext();
}

std::shared_ptr<HttpWebRequest> ProgressiveOffer::Request(bool claims) const {
    const std::string url = _parts.platform->ApiUrl() + "/games/:gameId/users/:userId/progressive-iap/v1/progress";
    return (claims ? _parts.platform->WebClient()->Post(url) : _parts.platform->WebClient()->Get(url)->PutHeaders("Client-Country", _parts.region()))
        ->ReplacePathParam("gameId", _parts.platform->GameId())
        ->ReplacePathParam("userId", _parts.account->GetUserId().Value);
}

Maybe<IapProgress> ProgressiveOffer::Known() const {
    return _read.user == _parts.account->GetUserId().Value && Clock::UtcNow() < _read.until ? _read.progress : Nothing;
}

Observable<Maybe<IapProgress>> ProgressiveOffer::Fetch() {
    return Observable<Maybe<IapProgress>>::Defer([this] {
               const std::string user = _parts.account->GetUserId().Value;
               if (_read.user == user && Clock::UtcNow() < _read.until) return Observable<Maybe<IapProgress>>::Return(_read.progress);
               return Request(false)
                   ->Send()
                   .SelectMany(ParseWith([now = Clock::UtcNow()](const HttpWebResponse& response) {
                       return response.StatusCode == OK ? Maybe<IapProgress>(ReadProgress(response.Body, now)) : Nothing;
                   }))
                   .Do([this, user, moves = _moves](const Maybe<IapProgress>& progress) {
                       if (moves == _moves) _read = {user, progress, progress ? progress->ExpirationDate : Clock::UtcNow() + NoneIsRemembered};
                   })
                   .OrLog()
                   .DefaultIfEmpty();
           })
        .BoundTo(_life);
}

bool ProgressiveOffer::IsVideoAvailable() const {
    return _parts.ads->IsAvailable(Ads::AdsSpaceId::RewardedProgressiveIAPVideoA) ||
           _parts.ads->IsAvailable(Ads::AdsSpaceId::RewardedProgressiveIAPVideoB);
}

Observable<std::vector<ProductItem>> ProgressiveOffer::Claim(int stageNumber) {
    using Taken = Observable<std::vector<ProductItem>>;
    return Taken::Defer([this, stageNumber] {
               if (std::exchange(_busy, true)) return Taken::Return({});
               return Fetch()
                   .SelectMany([this, stageNumber](const Maybe<IapProgress>& progress) {
                       if (!progress) return Taken::Throw(NetworkNotReachable());
                       for (const ProgressItem& stage : progress->Stages)
                           if (stage.StageNumber == stageNumber && progress->StatusOf(stage) == StageStatus::IN_PROGRESS)
                               return PayAndTake(*progress, stage);
                       return Taken::Return({});
                   })
                   .Finally([this] { _busy = false; });
           })
        .BoundTo(_life);
}

Observable<std::vector<ProductItem>> ProgressiveOffer::PayAndTake(const IapProgress& progress, const ProgressItem& stage) {
    using Taken = Observable<std::vector<ProductItem>>;
    return Pay(progress, stage)
        .SelectMany([this, progress, stage](bool paid) {
            if (!paid) return Taken::Return({});
            return Take(stage).Do([this, progress, stage] {
                _watched.clear();
                Report(progress, stage);
            });
        })
        .Finally([this] { Forget(); });  // how far the player is now says the server
}

Observable<bool> ProgressiveOffer::Pay(const IapProgress& progress, const ProgressItem& stage) {
    if (stage.IsRewardedVideo) {
        const std::string stop = _parts.account->GetUserId().Value + progress.SkinId + std::to_string(stage.StageNumber);
        if (_watched == stop) return Observable<bool>::Return(true);
        return ShowVideo().Do([this, stop](bool watched) {
            if (watched) _watched = stop;
        });
    }
    if (stage.StageProductId.empty()) return Observable<bool>::Return(true);
    const Maybe<ShopProduct> product = _parts.purchases->FindForMoney(stage.StageProductId);
    if (!product) return Observable<bool>::Return(false);
    return _parts.till->Run({product->BarCode, Referral, Referral, false, stage.Items}).Select([](const Maybe<ShopResources>& bought) {
        return bought.HasValue();
    });
}

Observable<bool> ProgressiveOffer::ShowVideo() {
    const char* space = _parts.ads->IsAvailable(Ads::AdsSpaceId::RewardedProgressiveIAPVideoA) ? Ads::AdsSpaceId::RewardedProgressiveIAPVideoA
                                                                                               : Ads::AdsSpaceId::RewardedProgressiveIAPVideoB;
    if (!IsVideoAvailable()) {
        _parts.tellThatThereIsNoVideo();
        return Observable<bool>::Return(false);
    }
    return _parts.ads->Show(space, "progressive-iap-multivideo")
        .TakeOne()
        .DefaultIfEmpty(false)
        .Do([this](bool watched) {
            if (!watched) return;
            _parts.notifyEvent->Execute(
                AnalyticEvent::With(AnalyticType::Monetization, "video_reward", false, {{"placement", "multivideo"}, {"game_mode", "other"}}));
        })
        .Catch([this] {
            _parts.tellThatThereIsNoVideo();
            return Observable<bool>::Return(false);
        });
}

Observable<std::vector<ProductItem>> ProgressiveOffer::Take(const ProgressItem& stage) {
    using Taken = Observable<std::vector<ProductItem>>;
    const Taken told = ShowWaiting(UntilAnswered(Request(true)->Timeout(RequestPatience)->Send()).SelectMany(ParseWith(RewardsIn)), _parts.wait);
    // What was paid for came with the receipt: the claim only says what it was, and that is known.
    if (stage.StageProductId.empty()) return told;
    return told.Catch([] { return Taken::Return({}); }).Select([items = stage.Items](const std::vector<ProductItem>& rewards) {
        return rewards.empty() ? items : rewards;
    });
}

void ProgressiveOffer::Report(const IapProgress& progress, const ProgressItem& stage) {
    const bool hasVideos = progress.ContainsAnyStageWithRewardedVideo();
    const auto total = int(progress.Stages.size());
    _parts.notifyEvent->Execute(AnalyticEvent::With(AnalyticType::Monetization, "progressive_iap_advance", false,
                                                    {{"type", hasVideos ? "multivideo" : "piap"},
                                                     {"slot", stage.StageNumber + 1},
                                                     {"total_slots", total},
                                                     {"reward_configuration", progress.GetStagesRewardConfiguration()}}));
    if (const Maybe<std::string> wheel = stage.Wheel(); wheel && stage.StageNumber + 1 == total) _parts.wheelWon(*wheel, hasVideos);
}

}  // namespace Vandrel::Store
