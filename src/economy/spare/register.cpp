#include "spare/register.h"

#include "foundation/event.h"
#include "foundation/wiring.h"
#include "spare/session_count_for_action.h"
#include "spare/wallet_service.h"

namespace Vandrel::Economy {

void RegisterSpare() {
    Singleton<KvrWalletService>(ServiceProvider::WalletService,
                                [] { return std::make_shared<KvrWalletService>(ServiceProvider::UserResources(), EventsProvider::NotifyEvent()); });
    Singleton<SessionCountForActionAction>(ActionsProvider::GetSessionCountForActionShowPiap, "SessionCountForActionShowPIAP", [] {
        return std::make_shared<SessionCountForActionAction>(ServiceProvider::GetSessionCountForShowPIAP(), 2,
                                                             std::make_shared<OnlyOnceMemoryRepository>());
    });
}

}  // namespace Vandrel::Economy
