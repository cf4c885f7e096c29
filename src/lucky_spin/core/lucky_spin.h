#pragma once

#include "core/gateway.h"
#include "core/spin_videos.h"
#include "foundation/event.h"

namespace Vandrel::Ads {
class IAdsProvider;
}
namespace Vandrel::Economy {
class IUserResources;
}

namespace Vandrel::LuckySpin {

enum class PaymentMethod {
    Free,  // it has been paid for: the prize of an earlier spin never arrived
    Video,
    Coins
};

// What a spin has won; told once the wheel has stopped.
class LuckySpinRewardsObtainedEvent final : public Event {
public:
    explicit LuckySpinRewardsObtainedEvent(std::vector<Prize> awarded) : AwardedResources(std::move(awarded)) {}
    const std::vector<Prize> AwardedResources;
};

// Pays for spins and sees to it that each brings its prize, once: a spin that was paid for has an id, which is kept until the
// prize is the player's. Whatever comes between, the next spin is free, and stops where the server has drawn it.
class LuckySpinService {
public:
    static constexpr int Price = 350;
    struct Parts {
        std::shared_ptr<SpinVideos> videos;
        std::shared_ptr<LuckySpinGateway> gateway;
        std::shared_ptr<Economy::IUserResources> resources;
        std::shared_ptr<Ads::IAdsProvider> ads;
        std::shared_ptr<IUserPlayerPrefs> kept;
        std::shared_ptr<INotifyEvent> notifyEvent;
        // Opens the shop; one item when the player is back.
        std::function<Observable<Unit>()> notEnoughCoins;
        std::function<void()> noVideo;
    };

    explicit LuckySpinService(Parts parts) : _parts(std::move(parts)) {}

    PaymentMethod Next() const;
    int SecondsToNextVideo() const { return _parts.videos->GetRemainingSeconds(); }
    Observable<std::vector<WheelSlot>> Wheel() const { return _parts.gateway->RetrieveConfiguration(); }

    // True: it is paid for. False: the player hasn't, and has been told why.
    Observable<bool> Pay(PaymentMethod method);
    // What the spin that was paid for has won. If the server refuses it for good, the player has the payment back.
    Observable<RewardObtained> Claim();
    // Once the wheel has stopped there. Several prizes are granted by the chest that shows them.
    void Settle(const RewardObtained& won);

private:
    Observable<bool> PayWithVideo();
    Observable<bool> PayWithCoins();
    void GivePaymentBack();

    Parts _parts;
    Lifetime _life;
};

}  // namespace Vandrel::LuckySpin
