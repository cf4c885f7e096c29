#include "purchases/product.h"

#include <cmath>

#include "economy/amount_text.h"
#include "engine/log.h"
#include "foundation/json_object.h"

namespace Vandrel::Store {
namespace {

std::vector<ProductItem> ItemsIn(const JsonObject& from) {
    std::vector<ProductItem> items;
    for (const JsonObject& one : from.GetJsonArray("items").Objects()) items.push_back({one.GetString("id"), one.GetInt("quantity")});
    return items;
}

void Read(const JsonObject& from, std::vector<ShopProduct>& to) {
    ShopProduct product;
    product.Id = from.GetString("id");
    product.Title = from.GetString("name");
    product.Tags = from.GetJsonArray("tags").Strings();
    product.Items = ItemsIn(from);
    if (from.ContainsKey("weight")) product.Weight = from.GetInt("weight");
    for (const JsonObject& method : from.GetJsonArray("paymentMethods").Objects()) {
        const std::string type = method.GetString("type");
        if (type != "IN_APP_ANDROID" && type != "TRADE") continue;
        ShopProduct sold = product;
        sold.PaymentMethodId = method.GetString("id");
        sold.BarCode = sold.Id + "/" + sold.PaymentMethodId;
        if (type == "TRADE") {
            sold.ExchangeItems = ItemsIn(method);
        } else {
            sold.StoreProductId = method.GetString("storeProductId");
            sold.Cents = int(std::lround(method.GetDouble("price") * 100));
        }
        to.push_back(std::move(sold));
    }
}

}  // namespace

bool ShopProduct::HasAnyTag(const std::vector<std::string>& valid) const {
    return std::any_of(Tags.begin(), Tags.end(), [&](const std::string& tag) { return std::count(valid.begin(), valid.end(), tag) > 0; });
}

std::string ShopProduct::PriceLocalized() const { return IsForMoney() ? Economy::MoneyText(Cents) : ""; }

ShopResources ShopProduct::Contents() const {
    ShopResources contents;
    for (const ProductItem& item : Items) contents[item.Id] += item.Quantity;
    return contents;
}

std::string ShopConstants::Referral(const std::string& productId, const char* otherwise) {
    if (productId.find(NoAdsPrefix) != std::string::npos) return NoAdsProduct;
    return productId.find(StarterPackID) != std::string::npos ? "StarterPack" : otherwise;
}

int DollarsWithoutDiscount(int cents, int percentOff) { return percentOff >= 100 ? 0 : int(std::nearbyint(double(cents) / (100 - percentOff))); }

std::vector<ShopProduct> ReadCatalogue(const JsonArray& catalogue) {
    std::vector<ShopProduct> products;
    for (const JsonValue& entry : catalogue.Items()) {
        try {
            Read(JsonObject(entry), products);
        } catch (const std::exception& error) {
            Log(Severity::Error, std::string("a product can't be read: ") + error.what());
        }
    }
    return products;
}

}  // namespace Vandrel::Store
