#pragma once

#include "offer/progress.h"
#include "streams/observable.h"

namespace Vandrel {
class PlatformServices;
class JsonFields;
}  // namespace Vandrel

// What this game's store doesn't need, and others do: catalogues in parts, receipts of other stores, and an offer that opens
// by itself each day.
namespace Vandrel::Store {

class ProgressiveOffer;

struct Restriction {
    std::string Category;
    std::vector<std::string> Values;
};
// The products that fit all of them.
Observable<std::vector<ShopProduct>> GetProductsWith(const std::shared_ptr<PlatformServices>& platform, const std::vector<Restriction>& restrictions);

struct ApplePayload {
    std::string ProductId, StoreProductId, Receipt;
    double Price = 0;
    std::string IsoCurrencyCode;
    void Fields(JsonFields& f);
};
struct UnityStorePayload {
    std::string ProductId, StoreProductId;
    void Fields(JsonFields& f);
};

// How far an offer has got, for those that show it as one bar. Stages are named by their numbers.
float ProgressBarAmount(const IapProgress& progress, int stageNumber);  // from the stage before it to this one, 1 at most
bool HasUnclaimedReward(const IapProgress& progress);
bool ReachedPartialTarget(const IapProgress& progress);  // a stage has just been reached
int GetCurrentStage(const IapProgress& progress);        // from 1
int GetTotalStage(const IapProgress& progress);          // the last target

// Whether the offer was shown today already, by the UTC calendar; forgotten when the program ends.
class DailyOfferService {
public:
    bool WasOfferedToday() const;
    void SaveLastOffer();

private:
    Maybe<DateTime> _last;
};

// Opens the offer if it is due today. One unit when it has closed, at once if it isn't due.
class ProgressiveIapFlow {
public:
    // `open` shows it; one unit when it has closed.
    ProgressiveIapFlow(std::shared_ptr<ProgressiveOffer> offer, std::shared_ptr<DailyOfferService> days, std::function<Observable<Unit>()> open)
        : _offer(std::move(offer)), _days(std::move(days)), _open(std::move(open)) {}
    Observable<Unit> Start() const;

private:
    std::shared_ptr<ProgressiveOffer> _offer;
    std::shared_ptr<DailyOfferService> _days;
    std::function<Observable<Unit>()> _open;
};

}  // namespace Vandrel::Store
