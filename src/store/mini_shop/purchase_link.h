#pragma once

#include "device/deep_links.h"

namespace Vandrel::Store {

class Assortment;
class Till;

// marvola://shop/purchase?productId=coins_1 leads to the store's question, like every purchase; without a product, or with
// one that isn't sold, to the shop.
class PurchaseLink final : public Device::IDeeplinkHandler {
public:
    PurchaseLink(std::string uri, std::function<std::shared_ptr<Assortment>()> goods, std::function<std::shared_ptr<Till>()> till,
                 std::function<void()> openShop)
        : _uri(std::move(uri)), _goods(std::move(goods)), _till(std::move(till)), _openShop(std::move(openShop)) {}
    Device::DeeplinkActionBinding DeeplinkMatcher() override;

private:
    std::string _uri;
    std::function<std::shared_ptr<Assortment>()> _goods;
    std::function<std::shared_ptr<Till>()> _till;
    std::function<void()> _openShop;
};

}  // namespace Vandrel::Store
