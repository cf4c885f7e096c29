#pragma once

#include "ads/ads_provider.h"
#include "audio/audio.h"
#include "idols/idols_service.h"
#include "idols/metrics.h"

namespace Vandrel::Idols {

// How idols get their energy back: a bowl of food now and then, and videos.
class IdolRecharge {
public:
    IdolRecharge(std::shared_ptr<IdolsService> idols, std::shared_ptr<IdolsConfig> config, std::shared_ptr<IUserPlayerPrefs> prefs,
                 std::shared_ptr<Ads::IAdsProvider> ads, std::shared_ptr<Audio::IAudioContext> audio, std::shared_ptr<IdolsMetrics> metrics)
        : _idols(std::move(idols)), _config(std::move(config)), _prefs(std::move(prefs)), _ads(std::move(ads)), _audio(std::move(audio)),
          _metrics(std::move(metrics)) {}

    // One of the two ways, as its button shows it.
    struct Offer {
        bool IsEnabled = false;    // the button is there
        bool IsAvailable = false;  // and does something now
        int Amount = 0;            // of energy that the idol has room for
        TimeSpan Wait;             // until the next bowl; zero: none
        bool IsOpen() const { return IsEnabled && IsAvailable; }
        bool operator==(const Offer&) const = default;
    };
    Offer ByFood() const;
    Offer ByVideo() const;

    void RechargeByFood();
    // One item when the video is over, whether or not it was watched to its end. What it brings doesn't depend on who still listens.
    Observable<Unit> RechargeIdolByVR();

    void ClosePopup();  // tells whether the idol got anything since the last time

private:
    TimeSpan TimeToNextFood() const;
    int RoomFor(int charge) const;
    void Recharge(int amount, const char* type);

    std::shared_ptr<IdolsService> _idols;
    std::shared_ptr<IdolsConfig> _config;
    std::shared_ptr<IUserPlayerPrefs> _prefs;
    std::shared_ptr<Ads::IAdsProvider> _ads;
    std::shared_ptr<Audio::IAudioContext> _audio;
    std::shared_ptr<IdolsMetrics> _metrics;
    bool _wasRechargeUsed = false;
    Lifetime _life;
};

}  // namespace Vandrel::Idols
