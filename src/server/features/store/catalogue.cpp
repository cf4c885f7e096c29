/*
 * Loads the products and offers at the start and refuses data that the shop couldn't work with.
 * Products come first, because each offer stop that costs money is checked against them. Find and
 * StopFor then hand out pointers into the two lists, which stay valid because nothing changes the
 * lists after the constructor.
 */
#include "features/store/catalogue.h"

#include "core/feature.h"
#include "features/levels/levels.h"

#include <algorithm>

namespace Vandrel::Server {
namespace {

// No price and a price of 0 are different things: the first gives an empty optional, the second a
// gift.
std::optional<std::int64_t> PriceIn(const JsonValue& data, const char* in) {
    if (!data.Has(in)) return std::nullopt;
    if (data.Integer(in) < 0) throw data.Wrong("nobody is paid for taking something");
    return data.Integer(in);
}

}  // namespace

bool Catalogue::Product::Has(std::string_view tag) const { return std::find(tags.begin(), tags.end(), tag) != tags.end(); }

Catalogue::Catalogue(const Registration& server) {
    for (const JsonMember& one : server.ReadAsset("Server/store.json").Members()) {
        Product product{
            one.key, one.value.String("name"), {}, ThingsIn(one.value.At("gives")), PriceIn(one.value, "cents"), PriceIn(one.value, "coins")};
        for (const JsonValue& tag : one.value.At("tags").Items()) product.tags.push_back(tag.AsString());
        if (!product.cents && !product.coins) throw one.value.Wrong(product.id + " has no price");
        _products.push_back(std::move(product));
    }
    const JsonValue offers = server.ReadAsset("Server/offers.json");
    for (const JsonValue& one : offers.Items()) {
        Offer offer{one.String("skin"), one.String("titleKey"), {}};
        for (const JsonValue& data : one.At("stops").Items()) {
            // What is paid for moves the offer on by itself, so nothing may come after it.
            if (!offer.stops.empty() && !offer.stops.back().product.empty()) throw data.Wrong("gifts come before what costs money");
            // A "wheel" of "Candy" is kept as "roulette-Candy", the name under which it is given
            // to the player's collection.
            Stop stop{ThingsIn(data.At("gives")), data.Has("wheel") ? "roulette-" + data.String("wheel") : "", data.Bool("video", false),
                      data.String("product", ""), data.Integer("discount", 0)};
            if ((stop.gives.empty() && stop.wheel.empty()) || (!stop.product.empty() && !Find(stop.product)))
                throw data.Wrong("this stop gives nothing, or its product isn't sold");
            offer.stops.push_back(std::move(stop));
        }
        _offers.push_back(std::move(offer));
    }
    // OfferOf takes the week modulo the number of offers, so an empty list would divide by zero.
    if (_offers.empty()) throw offers.Wrong("there must be one");
    const JsonValue ads = server.ReadAsset("Server/configuration/ads.json");
    // Interstitials that start after the last level never appear, so without banners there would
    // be nothing for a "noAds" product to remove.
    _hasAdvertisements = ads.Bool("banners_enabled") || ads.Integer("interstitials_start_at_level") <= LevelTable(server).Last();
}

const Catalogue::Product* Catalogue::Find(const std::string& id) const {
    const auto found = std::find_if(_products.begin(), _products.end(), [&](const Product& product) { return product.id == id; });
    return found == _products.end() ? nullptr : &*found;
}

std::pair<const Catalogue::Offer*, const Catalogue::Stop*> Catalogue::StopFor(const std::string& product) const {
    for (const Offer& offer : _offers)
        for (const Stop& stop : offer.stops)
            if (stop.product == product) return {&offer, &stop};
    // Both pointers are null when no stop asks for this product; callers test the stop.
    return {};
}

}  // namespace Vandrel::Server
