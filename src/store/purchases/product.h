#pragma once

#include "store/mini_shop.h"

namespace Vandrel {
class JsonArray;
class JsonFields;
}  // namespace Vandrel

namespace Vandrel::Store {

struct ProductItem {
    std::string Id;  // as the player's resources are named
    int Quantity = 0;
    void Fields(JsonFields& f);
    bool operator==(const ProductItem&) const = default;
};

// Something on sale, for one way of paying: what can be had for money or for coins stands there twice.
struct ShopProduct {
    std::string BarCode;  // names it with its way of paying
    std::string Id;
    std::string Title;  // a translation key, or the name itself
    std::string Description;
    std::vector<std::string> Tags;
    std::vector<ProductItem> Items;
    int Weight = 0;  // packs with a smaller one come first
    std::string PaymentMethodId;

    std::string StoreProductId;  // empty: not for money
    int Cents = 0;
    std::vector<ProductItem> ExchangeItems;  // what is given for it; none, and not for money either: a gift

    bool IsForMoney() const { return !StoreProductId.empty(); }
    bool IsGift() const { return !IsForMoney() && ExchangeItems.empty(); }
    bool IsPack() const { return Items.size() > 1; }
    bool IsSoldOnce() const { return HasAnyTag({"starterpack", "progressive"}); }
    bool HasAnyTag(const std::vector<std::string>& valid) const;
    std::string PriceLocalized() const;  // "$1.99"
    ShopResources Contents() const;
    bool operator==(const ShopProduct&) const = default;
};

struct ShopConstants {
    static constexpr const char* StarterPackID = "StarterPackID";
    static constexpr const char* BoughtStarterPack = "starter_pack";  // as the history calls it
    static constexpr const char* NoAdsProduct = "noAds";
    static constexpr const char* NoAdsPrefix = "no_ads";
    static constexpr const char* NoAdsUnlimitedPackId = "no_ads_unlimited_pack";
    // What analytics calls a purchase; `otherwise` is the shop's own name.
    static std::string Referral(const std::string& productId, const char* otherwise);
};

// "Before": what it would cost without the discount, in whole dollars.
int DollarsWithoutDiscount(int cents, int percentOff);

// An entry that can't be read is left out and logged: the others are sold all the same.
std::vector<ShopProduct> ReadCatalogue(const JsonArray& catalogue);

}  // namespace Vandrel::Store
