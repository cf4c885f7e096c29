#include "store/register.h"

#include "foundation/wiring.h"
#include "mini_shop/one_mini_shop.h"

namespace Vandrel::Store {
namespace {

// Until there is a mini shop.
struct NothingBought final : IMiniShopNavigator {
    Observable<ShopResources> ShowMiniShop(const std::string&) override { return Observable<ShopResources>::Return({}); }
};

}  // namespace

void RegisterStore() {
    Singleton<OneMiniShop>(ServiceProvider::MiniShopNavigator, [] { return std::make_shared<OneMiniShop>(std::make_shared<NothingBought>()); });
}

}  // namespace Vandrel::Store
