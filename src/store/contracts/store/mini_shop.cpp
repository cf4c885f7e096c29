#include "store/mini_shop.h"

#include "backend/accessors.h"
#include "backend/feature.h"
#include "shell/floating_feedback.h"

namespace Vandrel::Store {

Observable<ShopResources> NotEnoughCoins(const std::string& referral) {
    return Observable<ShopResources>::Defer([referral] {
        if (ServiceProvider::Feature()->IsUsingMiniShop()) return ServiceProvider::MiniShopNavigator()->ShowMiniShop(referral);
        ServiceProvider::NotEnoughCoinsFeedback()->Show();
        return Observable<ShopResources>::Return({});
    });
}

}  // namespace Vandrel::Store
