#include <gtest/gtest.h>

#include "backend/accessors.h"
#include "backend/kept_requests.h"
#include "economy/register.h"
#include "economy/user_resources.h"
#include "foundation/json_object.h"
#include "logged_in_player.h"
#include "offer/offer.h"
#include "shop/till.h"
#include "spare.h"
#include "stand_ins/ads.h"
#include "streams/scheduler.h"
#include "users/user_account.h"

namespace Vandrel::Store {
namespace {

struct Offers : LoggedInPlayer {
    std::shared_ptr<Ads::Videos> videos = std::make_shared<Ads::Videos>();
    std::shared_ptr<PurchaseService> purchases;
    std::shared_ptr<ProgressiveOffer> offer;
    int withoutVideo = 0;

    Offers() : LoggedInPlayer(Economy::RegisterEconomy) {
        const auto account = ServiceProvider::PlatformUserAccountServiceAdapter();
        purchases = std::make_shared<PurchaseService>(ServiceProvider::PlatformServices(), account, ServiceProvider::KeptRequests());
        const auto till = std::make_shared<Till>(Till::Parts{purchases, ServiceProvider::UserResources(),
                                                             [](const ShopProduct&) { return Observable<bool>::Return(true); }, [] { return [] {}; },
                                                             nullptr, [] {}, [](const std::exception_ptr&, const Sale&) {}, [] {}, nullptr});
        offer = std::make_shared<ProgressiveOffer>(ProgressiveOffer::Parts{ServiceProvider::PlatformServices(), account, purchases, till, videos,
                                                                           EventsProvider::NotifyEvent(), [] { return std::string("us"); },
                                                                           [this] { ++withoutVideo; }, [] { return [] {}; }, nullptr});
        Get(purchases->InitializePurchases());
    }
    std::string Claim(int stage) {
        std::string taken;
        for (const ProductItem& item : Get(offer->Claim(stage), 2)) taken += item.Id + " " + std::to_string(item.Quantity);
        return taken;
    }
};

TEST_F(Offers, OnlyTheStopInProgressIsTakenAndOnce) {
    EXPECT_EQ(Claim(3), "") << "that one costs money, and isn't next";
    std::vector<std::size_t> taken;
    for (int tap = 0; tap < 2; ++tap) offer->Claim(0).Subscribe(life, [&](const std::vector<ProductItem>& items) { taken.push_back(items.size()); });
    Pass(1);
    EXPECT_EQ(taken, (std::vector<std::size_t>{0, 1}));
    EXPECT_EQ(Ledger()["lives"], 6);

    videos->answer = Observable<bool>::Return(false);
    EXPECT_EQ(Claim(1), "");
    videos->available = false;
    EXPECT_EQ(Claim(1), "");
    EXPECT_EQ(withoutVideo, 1);
    *videos = {};
    EXPECT_EQ(Claim(1), "rightAnswerPowerUp 3");
    EXPECT_EQ(Claim(2), "lives 5");
    EXPECT_EQ(Claim(3), "coins 3000");
    EXPECT_EQ(Claim(3), "");
    EXPECT_EQ(Ledger()["coins"], 3300);
    EXPECT_TRUE(Get(offer->Fetch())->IsProgressCompleted());
}

TEST_F(Offers, AVideoIsWatchedOnceThoughItsStopCantBeTakenAtFirst) {
    Claim(0);
    Get(offer->Fetch());
    server.reset();
    EXPECT_EQ(Claim(1), "");
    Pass(10);
    SwitchOnServer();
    videos->available = false;
    EXPECT_EQ(Claim(1), "rightAnswerPowerUp 3");
}

TEST_F(Offers, WhereItOpensByItselfItDoesSoOnceADay) {
    int opened = 0;
    const ProgressiveIapFlow flow(offer, std::make_shared<DailyOfferService>(), [&] {
        ++opened;
        return Observable<Unit>::Return({});
    });
    const auto after = [&](double hours) {
        MainLoop::SetUtc(Clock::UtcNow() + TimeSpan::FromHours(hours));
        Get(flow.Start());
        return opened;
    };
    videos->available = false;
    EXPECT_EQ(after(0), 0) << "its second stop would be a dead end";
    videos->available = true;
    EXPECT_EQ(after(0), 1);
    EXPECT_EQ(after(13.9), 1);
    EXPECT_EQ(after(0.2), 2) << "midnight has passed";
}

}  // namespace
}  // namespace Vandrel::Store
