#pragma once

#include "purchases/product.h"
#include "streams/subject.h"

namespace Vandrel {
class HttpWebRequest;
class KeptRequests;
class PlatformServices;
struct KeptAnswer;
}  // namespace Vandrel
namespace Vandrel::Users {
class IUserAccountService;
}

namespace Vandrel::Store {

// The server won't have it: nothing was credited, and nothing is charged.
class PurchaseRefused : public std::runtime_error {
public:
    explicit PurchaseRefused(int status) : std::runtime_error("the purchase was refused: " + std::to_string(status)), Status(status) {}
    int Status;
};

// What the server says about a receipt that it has accepted.
struct PurchaseResult {
    double Price = 0;  // dollars
    double LocalizedPrice = 0, ConversionRate = 1;
};

inline const std::string UnknownSource = "store";  // receipts of earlier versions don't say where they are from

// Sold and credited, maybe long after the player said yes.
struct Credited {
    ShopProduct Product;  // at the price that was paid; only its id and that, if the catalogue lacks it
    std::string Source, Referral;
    PurchaseResult Paid = {};  // for money
};

// What is on sale, and how it is paid for. The server credits what was bought; the game reads its balances again.
class PurchaseService {
public:
    PurchaseService(std::shared_ptr<PlatformServices> platform, std::shared_ptr<Users::IUserAccountService> account,
                    std::shared_ptr<KeptRequests> kept);

    Observable<Unit> InitializePurchases();  // reads the catalogue anew
    // Changes with each reading, and when a gift has been taken.
    const Property<std::vector<ShopProduct>>& Products() const { return _products; }
    Maybe<ShopProduct> Find(const std::string& barCode) const;
    Maybe<ShopProduct> FindForMoney(const std::string& productId) const;
    bool IsUpToDate() const;  // gifts come back at midnight, and each player has their own

    // The player has said yes. It is written down before it is sent, and from then on it's the player's: through a kill, a
    // logout and days without a connection. True: credited. False: as soon as there is a connection.
    Observable<bool> Purchase(const ShopProduct& product, const std::string& source, const std::string& referral);
    // Paid for, maybe in an earlier run, and not credited yet; sold by that source, if one is named.
    bool IsOnItsWay(const std::string& productId, const std::string& source = "") const;
    // For coins, or nothing. Done: credited. After silence `hasGoneThrough` finds out whether it was.
    Observable<Unit> Exchange(const ShopProduct& product, const std::string& source, const std::string& referral,
                              std::function<Observable<bool>()> hasGoneThrough);

    const Subject<Credited>& OnCredited() const { return _credited; }
    // After the player has been told that it would come. Nothing is charged.
    const Subject<PurchaseRefused>& OnRefusedLater() const { return _refusedLater; }

private:
    std::shared_ptr<HttpWebRequest> Post(const std::string& what) const;
    void Hear(const KeptAnswer& answer);

    std::shared_ptr<PlatformServices> _platform;
    std::shared_ptr<Users::IUserAccountService> _account;
    std::shared_ptr<KeptRequests> _kept;
    Property<std::vector<ShopProduct>> _products;
    std::int64_t _day = -1;          // of the catalogue
    std::string _user;               // whose it is
    std::set<std::string> _awaited;  // transactions that somebody waits for
    Subject<Credited> _credited;
    Subject<PurchaseRefused> _refusedLater;
    Lifetime _life;
};

}  // namespace Vandrel::Store
