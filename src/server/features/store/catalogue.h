#pragma once

#include "core/economy.h"
#include "json/value.h"

#include <optional>

namespace Vandrel::Server {

class Registration;

// What the shop sells, and the offers that take turns; see assets/Server/store.json and offers.json.
class Catalogue {
public:
    struct Product {
        std::string id, name;
        std::vector<std::string> tags;
        std::vector<Change> gives;
        std::optional<std::int64_t> cents;  // none: not for money
        std::optional<std::int64_t> coins;  // none: not for coins; 0: a gift, once a day
        bool Has(std::string_view tag) const;
    };
    struct Stop {
        std::vector<Change> gives;
        std::string wheel;  // of the category wheel's skins: "roulette-Candy"; empty: none
        bool video = false;
        std::string product;  // that pays for it; empty: none
        std::int64_t discount = 0;
    };
    struct Offer {
        std::string skin, titleKey;
        std::vector<Stop> stops;
    };

    explicit Catalogue(const Registration& server);

    const std::vector<Product>& Products() const { return _products; }
    const Product* Find(const std::string& id) const;
    const Offer& OfferOf(std::int64_t week) const { return _offers[std::size_t(week) % _offers.size()]; }
    // The stop that this product pays for, and its offer.
    std::pair<const Offer*, const Stop*> StopFor(const std::string& product) const;
    bool SellsQuiet() const { return _hasAdvertisements; }

private:
    std::vector<Product> _products;
    std::vector<Offer> _offers;
    bool _hasAdvertisements = false;
};

}  // namespace Vandrel::Server
