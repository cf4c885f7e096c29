#include "mini_shop/purchase_link.h"

#include "shop/assortment.h"
#include "shop/till.h"

namespace Vandrel::Store {

Device::DeeplinkActionBinding PurchaseLink::DeeplinkMatcher() {
    return {_uri, [goods = _goods, till = _till, openShop = _openShop](const Device::DeeplinkInfo& link, bool) {
                const auto query = link.QueryParams();
                const auto id = query.find("productId");
                const Maybe<ShopProduct> product = id == query.end() ? Nothing : goods()->FindForMoney(id->second);
                if (!product) return openShop();
                till()->Run({product->BarCode, "deeplink", "deeplink"}).Subscribe(ForTheProcess);
            }};
}

}  // namespace Vandrel::Store
