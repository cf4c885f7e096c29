#pragma once

#include "offer/progress.h"
#include "streams/subject.h"

namespace Vandrel {
class INotifyEvent;
class IUserPlayerPrefs;
class PlatformServices;
class HttpWebRequest;
}  // namespace Vandrel
namespace Vandrel::Ads {
class IAdsProvider;
}
namespace Vandrel::Users {
class IUserAccountService;
}

namespace Vandrel::Store {

class PurchaseService;
class Till;

// The offer whose stops are taken one after the other.
class ProgressiveOffer {
public:
    struct Parts {
        std::shared_ptr<PlatformServices> platform;
        std::shared_ptr<Users::IUserAccountService> account;
        std::shared_ptr<PurchaseService> purchases;
        std::shared_ptr<Till> till;
        std::shared_ptr<Ads::IAdsProvider> ads;
        std::shared_ptr<INotifyEvent> notifyEvent;
        std::function<std::string()> region;
        std::function<void()> tellThatThereIsNoVideo;
        std::function<std::function<void()>()> wait;  // as at the till
        // The player has chosen a wheel's skin as the last reward.
        std::function<void(const std::string& rouletteId, bool hasVideos)> wheelWon;
        std::shared_ptr<IUserPlayerPrefs> prefs;
        std::function<void()> tookWhatWasPaid;  // long after the player had paid for it
    };
    explicit ProgressiveOffer(Parts parts);

    // As it was read last, if that was for this player and the offer isn't over.
    Maybe<IapProgress> Known() const;
    // Always one item, at once where it is known; Nothing: there is none for now.
    Observable<Maybe<IapProgress>> Fetch();
    bool IsVideoAvailable() const;
    // A stop was taken or paid for, so what was known may be old.
    const Subject<Unit>& OnMovedOn() const { return _movedOn; }

    // Pays for the stop in progress, and takes it. What it has brought, which the player has then; nothing where it wasn't
    // taken, too, and the player knows why. One at a time.
    Observable<std::vector<ProductItem>> Claim(int stageNumber);

private:
    Observable<std::vector<ProductItem>> PayAndTake(const IapProgress& progress, const ProgressItem& stage);
    Observable<bool> Pay(const IapProgress& progress, const ProgressItem& stage);
    Observable<bool> Buy(const ProgressItem& stage);
    Observable<bool> ShowVideo();
    Observable<std::vector<ProductItem>> Take(const ProgressItem& stage);
    void Report(const IapProgress& progress, const ProgressItem& stage);
    std::shared_ptr<HttpWebRequest> Request(bool claims) const;
    Observable<Maybe<IapProgress>> Ask(const std::string& user);
    void TakeWhatIsPaid(const IapProgress& progress);
    void Settle(const IapProgress& progress, const ProgressItem& stage);

    Parts _parts;
    struct Reading {
        std::string user;
        Maybe<IapProgress> progress;
        DateTime until;
    };
    void MoveOn(const Reading& to);  // none: the server is asked when somebody wants to know
    Reading _read;
    struct Asking {
        std::string user;
        Observable<Maybe<IapProgress>> answer;  // for all who ask meanwhile
    };
    Maybe<Asking> _asking;
    std::string _watched;  // the stop whose video was watched, until it is taken
    Subject<Unit> _movedOn;
    int _moves = 0;  // what was asked for before one isn't kept
    bool _busy = false;
    Lifetime _life;
};

}  // namespace Vandrel::Store
