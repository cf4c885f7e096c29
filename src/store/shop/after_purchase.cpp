#include "shop/after_purchase.h"

#include "analytics/event_catalogue.h"
#include "analytics/event_tagger.h"
#include "economy/power_up_events.h"
#include "economy/user_resources.h"
#include "purchases/purchase_service.h"
#include "purchases/user_purchases.h"
#include "shell/messages.h"

namespace Vandrel::Store {
namespace {

std::vector<Economy::QlvUserResource> ResourcesIn(const ShopProduct& product) {
    std::vector<Economy::QlvUserResource> resources;
    for (const ProductItem& item : product.Items) resources.push_back({item.Id, item.Quantity, Nothing});
    return resources;
}

}  // namespace

void AfterPurchase::Execute(const Credited& sold) {
    const ShopProduct& product = sold.Product;
    const auto guarded = [](const auto& step) { Observable<Unit>::Start(step).OrLog().Subscribe(ForTheProcess); };
    guarded([&] { _parts.notifyEvent->Execute(Analytics::ShopEventsProvider::Buy(product.Id, sold.Referral)); });
    if (product.Id == ShopConstants::StarterPackID) {
        _parts.history->AddUserPurchase(ShopConstants::BoughtStarterPack);
        guarded([&] { _parts.notifyEvent->Execute(std::make_shared<StarterPackBoughtEvent>()); });
        _parts.history->LoadPurchases().Subscribe(_life);
    }
    if (product.IsForMoney()) {
        guarded([&] {
            _parts.tagger()->TagRevenueEvent({product.Id, 1, double(product.Cents) / 100, Nothing, Nothing});
            _parts.notifyEvent->Execute(Analytics::MonetizationEventsProvider::GenericEvent("in_app_purchase"));
        });
    }
    guarded([&] {
        if (product.Items.empty()) return;
        _parts.resources->ReportModified({ResourcesIn(product), Economy::ResourceEventOperation::Increment, sold.Source, sold.Referral});
        if (!product.ExchangeItems.empty()) {
            ShopProduct price;
            price.Items = product.ExchangeItems;
            _parts.resources->ReportModified({ResourcesIn(price), Economy::ResourceEventOperation::Decrement, sold.Source, sold.Referral});
        }
    });
    RefreshBalances();
    guarded(_parts.refreshWheels);
}

void AfterPurchase::RefreshBalances() {
    _parts.resources->ResetCache();
    _parts.resources->GetUserResources().TakeOne().OrLog().Subscribe(_life, [this](const std::vector<Economy::QlvUserResource>& all) {
        MessageBroker::Default().Publish(Shell::CoinsChanged());
        MessageBroker::Default().Publish(Shell::LivesChanged());
        for (const Economy::PowerUpId powerUp : {Economy::PowerUpId::Bomb, Economy::PowerUpId::MagicAnswer}) {
            const auto stock = int(Economy::FindResource(all, Economy::ToResourceId(powerUp)).Amount);
            _parts.notifyEvent->Execute(std::make_shared<Economy::PowerUpStockChangeEvent>(powerUp, stock));
        }
        _parts.tagger()->SetUserProperty("coins_balance", Economy::FindResource(all, "coins").Amount);
    });
}

}  // namespace Vandrel::Store
