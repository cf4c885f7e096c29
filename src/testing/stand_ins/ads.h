#pragma once

#include "ads/ads_provider.h"

namespace Vandrel::Ads {

// There is nothing to watch. A test overrides what it wants to play.
struct NoAds : IAdsProvider {
    Observable<Unit> ShowInterstitial() override { return Observable<Unit>::Return({}); }
    void Hide(const std::string&) override {}
    bool IsAvailable(const std::string&) override { return false; }
    Observable<bool> Show(const std::string&, const std::string&) override { return Observable<bool>::Return(false); }
    Observable<Unit> Initialize() override { return Observable<Unit>::Return({}); }
    double UnlimitedNoAdsThreshold() override { return 0; }
    Observable<AdSpaceEvent> OnEvent(const std::string&) override { return Observable<AdSpaceEvent>::Never(); }
};

// Videos that end as the test says: watched to their end, unless it says otherwise.
struct Videos : NoAds {
    bool available = true;
    int shown = 0;
    Observable<bool> answer = Observable<bool>::Return(true);
    bool IsAvailable(const std::string&) override { return available; }
    Observable<bool> Show(const std::string&, const std::string&) override { return ++shown, answer; }
};

}  // namespace Vandrel::Ads
