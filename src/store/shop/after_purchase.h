#pragma once

#include "foundation/event.h"

namespace Vandrel::Analytics {
class IEventTagger;
}
namespace Vandrel::Economy {
class IUserResources;
}

namespace Vandrel::Store {

class UserPurchasesService;
struct Credited;

class StarterPackBoughtEvent final : public Event {};

// The server has credited something: counters read it, and everybody who must know is told. One that fails costs the others
// nothing, for what was bought is bought.
class AfterPurchase {
public:
    struct Parts {
        std::shared_ptr<Economy::IUserResources> resources;
        std::shared_ptr<UserPurchasesService> history;
        std::shared_ptr<INotifyEvent> notifyEvent;
        std::function<std::shared_ptr<Analytics::IEventTagger>()> tagger;
        std::function<void()> refreshWheels;
    };
    explicit AfterPurchase(Parts parts) : _parts(std::move(parts)) {}
    void Execute(const Credited& sold);
    void RefreshBalances();  // reads them anew, and tells the counters

private:
    Parts _parts;
    Lifetime _life;
};

}  // namespace Vandrel::Store
