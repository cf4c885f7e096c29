#include "spare/offers.h"

#include "backend/platform_services.h"
#include "backend/web_client.h"
#include "foundation/json_record.h"
#include "offer/offer.h"
#include "streams/scheduler.h"

namespace Vandrel::Store {
namespace {

// "category:a,b-other:c"
std::string TextOf(const std::vector<Restriction>& restrictions) {
    std::string text;
    for (const Restriction& restriction : restrictions) {
        text += (text.empty() ? "" : "-") + restriction.Category + ":";
        for (std::size_t i = 0; i < restriction.Values.size(); ++i) text += (i > 0 ? "," : "") + restriction.Values[i];
    }
    return text;
}

}  // namespace

Observable<std::vector<ShopProduct>> GetProductsWith(const std::shared_ptr<PlatformServices>& platform,
                                                     const std::vector<Restriction>& restrictions) {
    return Observable<HttpWebResponse>::Defer([platform, text = TextOf(restrictions)] {
               return platform->WebClient()
                   ->Get(platform->ApiUrl() + "/games/:gameId/products/v2")
                   ->ReplacePathParam("gameId", platform->GameId())
                   ->AddQueryParam("restrictions", text)
                   ->Send();
           })
        .SelectMany(ParseWith([](const HttpWebResponse& response) { return ReadCatalogue(response.BodyAsJsonArray()); }));
}

void ApplePayload::Fields(JsonFields& f) {
    f("productId", ProductId)("storeProductId", StoreProductId)("receipt", Receipt)("price", Price)("isoCurrencyCode", IsoCurrencyCode);
}
void UnityStorePayload::Fields(JsonFields& f) { f("productId", ProductId)("storeProductId", StoreProductId); }

static int TargetOf(const IapProgress& progress, int stageNumber) {
    for (const ProgressItem& stage : progress.Stages)
        if (stage.StageNumber == stageNumber) return stage.Target;
    return 0;
}
float ProgressBarAmount(const IapProgress& progress, int stageNumber) {
    const int from = TargetOf(progress, stageNumber - 1), to = TargetOf(progress, stageNumber);
    return to == from ? 1 : std::min(1.0f, float(progress.TotalProgress - from) / float(to - from));
}
bool HasUnclaimedReward(const IapProgress& progress) {
    return std::any_of(progress.Stages.begin(), progress.Stages.end(),
                       [&](const ProgressItem& stage) { return progress.TotalProgress >= stage.Target && stage.StageNumber >= progress.NextReward; });
}
bool ReachedPartialTarget(const IapProgress& progress) {
    return std::any_of(progress.Stages.begin(), progress.Stages.end(),
                       [&](const ProgressItem& stage) { return stage.Target == progress.TotalProgress; });
}
int GetCurrentStage(const IapProgress& progress) {
    for (const ProgressItem& stage : progress.Stages)
        if (stage.Target >= progress.TotalProgress) return stage.StageNumber + 1;
    return progress.Stages.empty() ? 0 : progress.Stages.back().StageNumber + 1;
}
int GetTotalStage(const IapProgress& progress) {
    int total = 0;
    for (const ProgressItem& stage : progress.Stages) total = std::max(total, stage.Target);
    return total;
}

bool DailyOfferService::WasOfferedToday() const { return _last && _last->Date() >= Clock::UtcNow().Date(); }
void DailyOfferService::SaveLastOffer() { _last = Clock::UtcNow(); }

Observable<Unit> ProgressiveIapFlow::Start() const {
    return _offer->Fetch().SelectMany([offer = _offer, days = _days, open = _open](const Maybe<IapProgress>& progress) {
        const bool isDue = progress && !progress->IsProgressCompleted() && !days->WasOfferedToday() &&
                           (!progress->ContainsAnyStageWithRewardedVideo() || offer->IsVideoAvailable());
        if (!isDue) return Observable<Unit>::Return({});
        days->SaveLastOffer();
        return open();
    });
}

}  // namespace Vandrel::Store
