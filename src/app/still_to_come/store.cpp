/*
 * Hands Fallback inert versions of the progressive offer's parts. The question whether to open the
 * offer is answered with false, and whoever opens it without asking gets no pop-up either, since
 * both ways to open it do nothing.
 */
#include "wiring.h"

#include "board/gateways.h"
#include "foundation/wiring.h"
#include "store/progressive_offer.h"

namespace Vandrel {
namespace {

// Offers: none is due.
const Observable<bool> no = Observable<bool>::Return(false);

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
    Fallback<NoOfferDue>(ActionsProvider::ShouldOpenProgressiveIapPopUp);
    Fallback<NoOffer>(ActionsProvider::OpenProgressiveIapPopUp);
    Fallback<NoOfferService>(ServiceProvider::ProgressiveIAPService);
});

}  // namespace
}  // namespace Vandrel
