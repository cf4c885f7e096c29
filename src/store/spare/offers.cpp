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
