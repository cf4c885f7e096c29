#include "mini_shop/not_enough_coins.h"

#include "backend/game_settings.h"
#include "shell/floating_feedback.h"
#include "store/switches.h"

namespace Vandrel::Store {

Observable<ShopResources> NotEnoughCoins::Execute(const std::string& referral) {
    return Observable<ShopResources>::Defer([settings = _settings, shop = _shop, feedback = _feedback, referral] {
        if (Switches::MiniShop(*settings)) return shop()->ShowMiniShop(referral);
        feedback->Show();
        return Observable<ShopResources>::Return({});
    });
}

}  // namespace Vandrel::Store
