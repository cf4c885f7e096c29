#include "analytics/event_tagger.h"
#include "backend/accessors.h"
#include "backend/game_settings.h"
#include "backend/player_identity.h"
#include "board/at_rest.h"
#include "board/player.h"
#include "consent/consent_view.h"
#include "foundation/wiring.h"
#include "register_parts.h"
#include "shell/boot.h"
#include "shell/parts.h"
#include "shell/view_providers.h"
#include "streams/scheduler.h"

namespace Vandrel::Device {
namespace {

std::shared_ptr<Consent::ConsentPlatform> ConsentOnDevice() {
    return Provider::GetOrInstanciate<Consent::ConsentPlatform>([] {
        return std::make_shared<Consent::ConsentPlatform>(ServiceProvider::LocalPlayerPrefs(),
                                                          [] { return ServiceProvider::GameSettings()->GetBool("cmp_enabled", true); });
    });
}

// Once in a run for each player, also where somebody has answered before: reports say so. The form comes when the board is
// free; nothing waits for it.
void AskForConsent() {
    if (!ServiceProvider::GameSettings()->GetBool("cmp_enabled", true)) return;
    static std::set<std::string> asked;
    static Disposer& request = *new Disposer;
    if (!asked.insert(ServiceProvider::PlayerIdentity()->UserId()).second) return;
    request.Clear();  // the answer belongs to whoever gives it
    Consent::CMPUserConsentAdapter(ServiceProvider::GetEventTagger(), ConsentOnDevice()).Request().OrLog().Subscribe(request);
}

// Nobody is asked in the first minute, nor before there was anything to enjoy.
void OpenConsentForm() {
    const auto isDue = [] {
        const Maybe<TimeSpan> since = ConsentOnDevice()->WaitingSince();
        return since && Clock::Now() - *since > TimeSpan::FromMinutes(1) && ServiceProvider::PlayerGateway()->Get().HighestLevelCompleted > 0;
    };
    ServiceProvider::AtRest()->Add(Board::Unasked::Privacy, isDue,
                                   [] { Shell::NavigationService::GetOrCreateInstance<Consent::ConsentView>()->Ask(ConsentOnDevice()); });
}

}  // namespace

void RegisterConsent() {
    ServiceProvider::AdConsent.Provide([]() -> std::shared_ptr<IAdConsent> { return ConsentOnDevice(); });
    Classes::Component<Consent::ConsentView>("ConsentView");
    Shell::AddView<Consent::ConsentView>("ConsentView", "popups");
    Shell::AddSyncStage(Shell::SyncTime::Debts, {"what advertisements may learn", [] {
                                                     AskForConsent();
                                                     return Observable<Unit>::Return(Unit());
                                                 }});
    Shell::Boot::At(Shell::BootStep::Gameplay, OpenConsentForm);
}

}  // namespace Vandrel::Device
