#include "purchases/purchase_service.h"

#include <cmath>

#include "backend/kept_requests.h"
#include "backend/platform_services.h"
#include "backend/try_again.h"
#include "foundation/json_record.h"
#include "streams/scheduler.h"
#include "users/user_account.h"

namespace Vandrel::Store {
namespace {

constexpr const char* Kind = "purchases";
constexpr int AlreadyProcessed = 604;
constexpr TimeSpan Patience = TimeSpan::FromSeconds(5);  // then the player may go on, and it comes by itself

std::int64_t Today() { return Clock::UtcNow().Ticks() / TimeSpan::TicksPerDay; }

bool IsAccepted(const KeptAnswer& answer) { return !answer.IsRefused() || answer.Response.StatusCode == AlreadyProcessed; }

struct Receipt {
    Maybe<double> price, localizedPrice;
    double conversionRate = 1;
    void Fields(JsonFields& f) { f("price", price)("localizedPrice", localizedPrice)("conversionRate", conversionRate); }
};

// What was charged: as the receipt says, or else as it was asked for.
PurchaseResult ResultIn(const KeptAnswer& answer) {
    for (const std::string& json : {answer.Response.Body, answer.Json}) {
        try {
            const auto receipt = FromJson<Receipt>(json);
            if (receipt.price) return {*receipt.price, receipt.localizedPrice.ValueOr(*receipt.price), receipt.conversionRate};
        } catch (const JsonError&) {}
    }
    return {};
}

}  // namespace

PurchaseService::PurchaseService(std::shared_ptr<PlatformServices> platform, std::shared_ptr<Users::IUserAccountService> account,
                                 std::shared_ptr<KeptRequests> kept)
    : _platform(std::move(platform)), _account(std::move(account)), _kept(std::move(kept)) {
    _kept->Answers(Kind).Subscribe(_life, [this](const KeptAnswer& answer) { Hear(answer); });
}

Observable<Unit> PurchaseService::InitializePurchases() {
    return Observable<HttpWebResponse>::Defer([this] {
               return _platform->WebClient()
                   ->Get(_platform->ApiUrl() + "/games/:gameId/products")
                   ->ReplacePathParam("gameId", _platform->GameId())
                   ->Send();
           })
        .SelectMany(ParseWith([](const HttpWebResponse& response) { return ReadCatalogue(response.BodyAsJsonArray()); }))
        .Do([this](const std::vector<ShopProduct>& products) {
            _day = Today();
            _user = _account->GetUserId().Value;
            _products.Set(products);
        })
        .AsUnit()
        .BoundTo(_life);
}

Maybe<ShopProduct> PurchaseService::Find(const std::string& barCode) const {
    for (const ShopProduct& product : _products.Value())
        if (product.BarCode == barCode) return product;
    return Nothing;
}

Maybe<ShopProduct> PurchaseService::FindForMoney(const std::string& productId) const {
    for (const ShopProduct& product : _products.Value())
        if (product.Id == productId && product.IsForMoney()) return product;
    return Nothing;
}

bool PurchaseService::IsUpToDate() const { return _day == Today() && _user == _account->GetUserId().Value; }

bool PurchaseService::IsOnItsWay(const std::string& productId, const std::string& source) const {
    const std::vector<std::string> receipts = _kept->Unanswered(Kind);
    return std::any_of(receipts.begin(), receipts.end(), [&](const std::string& json) {
        const JsonObject sent = JsonObject::FromJson(json);
        return sent.GetString("productId") == productId &&
               (source.empty() || JsonObject::FromJson(sent.GetString("receipt")).Get("source", source) == source);
    });
}

std::shared_ptr<HttpWebRequest> PurchaseService::Post(const std::string& what) const {
    return _platform->WebClient()
        ->Post(_platform->ApiUrl() + "/games/:gameId/users/:userId/" + what)
        ->ReplacePathParam("gameId", _platform->GameId())
        ->ReplacePathParam("userId", _account->GetUserId().Value);
}

Observable<bool> PurchaseService::Purchase(const ShopProduct& product, const std::string& source, const std::string& referral) {
    const std::string transaction = NewRequestId();
    const JsonObject receipt =
        JsonObject::Create().Add("transaction", transaction).Add("productId", product.Id).Add("source", source).Add("referral", referral);
    const JsonObject body = JsonObject::Create()
                                .Add("productId", product.Id)
                                .Add("storeProductId", product.StoreProductId)
                                .Add("receipt", receipt.ToString())
                                .Add("signature", "")
                                .Add("price", double(product.Cents) / 100)
                                .Add("isoCurrencyCode", "USD");
    const ReplaySubject<bool> credited(1);
    _kept->Answers(Kind)
        .Where([transaction](const KeptAnswer& answer) { return answer.Id == transaction; })
        .TakeOne()
        .Subscribe(_life, [credited](const KeptAnswer& answer) {
            if (!IsAccepted(answer)) return credited.OnError(PurchaseRefused(answer.Response.StatusCode));
            credited.OnNext(true);
            credited.OnCompleted();
        });
    // Not Once: every server knows a receipt that it has seen, and says so (AlreadyProcessed).
    _kept->Send(Kind, Post("purchases/android")->AddQueryParam("withLocalizedPrice", "true")->PutHeaders("Jxv-Request-Id", transaction),
                body.ToString());
    _awaited.insert(transaction);
    return credited.Race(Timer(Patience).Select([this, transaction] {
        _awaited.erase(transaction);
        return false;
    }));
}

// Also of what an earlier run of the game has sold.
void PurchaseService::Hear(const KeptAnswer& answer) {
    const bool isLate = !_awaited.erase(answer.Id);
    if (!IsAccepted(answer)) {
        if (isLate) _refusedLater.OnNext(PurchaseRefused(answer.Response.StatusCode));
        return;
    }
    const JsonObject sent = JsonObject::FromJson(answer.Json), receipt = JsonObject::FromJson(sent.GetString("receipt"));
    ShopProduct unknown;
    unknown.Id = sent.GetString("productId");
    unknown.StoreProductId = sent.GetString("storeProductId");
    ShopProduct sold = FindForMoney(unknown.Id).ValueOr(unknown);
    const PurchaseResult paid = ResultIn(answer);
    sold.Cents = int(std::lround(paid.Price * 100));
    _credited.OnNext({sold, receipt.Get("source", UnknownSource), receipt.Get("referral", UnknownSource), paid});
}

Observable<Unit> PurchaseService::Exchange(const ShopProduct& product, const std::string& source, const std::string& referral,
                                           std::function<Observable<bool>()> hasGoneThrough) {
    const auto trade = Post("trades")->Once()->Send(JsonObject::Create().Add("productId", product.Id).Add("paymentMethodId", product.PaymentMethodId));
    const auto done = Observable<bool>::Defer(std::move(hasGoneThrough)).Where([](bool done) { return done; });
    return UntilSettled(trade.AsUnit(), done.AsUnit())
        .Catch<HttpWebResponseError>([](const HttpWebResponseError& error) {
            return error.IsFinal() ? Observable<Unit>::Throw(PurchaseRefused(error.StatusCode)) : Observable<Unit>::Throw(error);
        })
        .Do([this, product, source, referral] {
            if (product.IsGift()) {
                std::vector<ShopProduct> left = _products.Value();
                std::erase_if(left, [&](const ShopProduct& other) { return other.BarCode == product.BarCode; });
                _products.Set(left);
            }
            _credited.OnNext({product, source, referral});
        })
        .BoundTo(_life);
}

}  // namespace Vandrel::Store
