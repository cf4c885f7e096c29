#include "wiring.h"

#include "board/gateways.h"
#include "foundation/wiring.h"
#include "store/mini_shop.h"
#include "store/progressive_offer.h"

namespace Vandrel {
namespace {

// Shop and offers: nothing is bought.
const Observable<bool> no = Observable<bool>::Return(false);

struct NothingBought final : Store::IMiniShopNavigator {
    Observable<Store::ShopResources> ShowMiniShop(const std::string&) override { return Observable<Store::ShopResources>::Return({}); }
};
struct NoOfferDue final : Store::IShouldOpenProgressiveIapPopUp {
    Observable<bool> Get() override { return no; }
};
struct NoOffer final : Store::IOpenProgressiveIapPopUp {
    void Execute(bool) override {}
};
struct NoOfferService final : Board::IProgressiveIAPService {
    void TryOpenPIAP() override {}
};

const Neutral store([] {
    Fallback<NothingBought>(ServiceProvider::MiniShopNavigator);
    Fallback<NoOfferDue>(ActionsProvider::ShouldOpenProgressiveIapPopUp);
    Fallback<NoOffer>(ActionsProvider::OpenProgressiveIapPopUp);
    Fallback<NoOfferService>(ServiceProvider::ProgressiveIAPService);
});

}  // namespace
}  // namespace Vandrel
