#pragma once

#include "board/gateways.h"
#include "offer/offer.h"
#include "store/progressive_offer.h"

namespace Vandrel {
class IGameSettingsService;
}  // namespace Vandrel
namespace Vandrel::Board {
class IPlayerGateway;
}

namespace Vandrel::Store {

// Opens the offer, and reports it.
class OpenProgressiveIapPopUp final : public IOpenProgressiveIapPopUp {
public:
    OpenProgressiveIapPopUp(std::shared_ptr<ProgressiveOffer> offer, std::shared_ptr<INotifyEvent> notifyEvent, std::function<void()> open)
        : _offer(std::move(offer)), _notifyEvent(std::move(notifyEvent)), _open(std::move(open)) {}
    void Execute(bool isAutomatic) override;

private:
    std::shared_ptr<ProgressiveOffer> _offer;
    std::shared_ptr<INotifyEvent> _notifyEvent;
    std::function<void()> _open;
};

// When it opens by itself, for servers that want that: once in a run, from a level on, where the board comes to rest. Get
// answers from what is known, since the board waits for it.
class ProgressiveIAPService final : public Board::IProgressiveIAPService, public IShouldOpenProgressiveIapPopUp {
public:
    struct Parts {
        std::shared_ptr<ProgressiveOffer> offer;
        std::shared_ptr<IGameSettingsService> settings;
        std::function<std::shared_ptr<Board::IPlayerGateway>()> player;
        std::shared_ptr<IOpenProgressiveIapPopUp> open;
        std::function<bool()> isBoardInFront;  // and at rest
    };
    explicit ProgressiveIAPService(Parts parts) : _parts(std::move(parts)) {}
    void TryOpenPIAP() override;
    Observable<bool> Get() override;

private:
    bool IsWanted() const;
    Parts _parts;
    bool _hasOpened = false;
    Disposer _asked;
};

}  // namespace Vandrel::Store
