#include "store/mini_shop.h"

#include "backend/accessors.h"
#include "backend/game_settings.h"
#include "shell/floating_feedback.h"
#include "store/switches.h"

namespace Vandrel::Store {

Observable<ShopResources> NotEnoughCoins(const std::string& referral) {
    return Observable<ShopResources>::Defer([referral] {
        if (Switches::MiniShop(*ServiceProvider::GameSettings())) return ServiceProvider::MiniShopNavigator()->ShowMiniShop(referral);
        ServiceProvider::NotEnoughCoinsFeedback()->Show();
        return Observable<ShopResources>::Return({});
    });
}

}  // namespace Vandrel::Store
