#include "analytics/user_properties.h"
#include "app_rater/app_rater_service.h"
#include "app_rater/pre_rater_view.h"
#include "backend/accessors.h"
#include "backend/game_settings.h"
#include "backend/links.h"
#include "engine/application.h"
#include "foundation/event.h"
#include "foundation/wiring.h"
#include "register_parts.h"
#include "shell/boot.h"
#include "shell/messages.h"
#include "shell/view_providers.h"
#include "support/open_support.h"
#include "ui/default_popup.h"
#include "users/delete_account.h"

namespace Vandrel::Device {
namespace {

std::shared_ptr<AppRaterService> Rater() {
    const auto ask = [] {
        const std::string store = AppPage();
        const auto openStore = [store] {
            if (!store.empty()) Application::OpenUrl(store);
        };
        return ShowAppRater({EventsProvider::NotifyEvent(), ServiceProvider::LocalPlayerPrefs(), [] { ActionsProvider::OpenSupport()->Execute(); },
                             openStore, !store.empty() && ServiceProvider::GameSettings()->GetBool("app_rater_dislike_navigate", false)},
                            ServiceProvider::MessagePopup());
    };
    return std::make_shared<AppRaterService>(
        AppRaterService::Parts{ServiceProvider::GameSettings(), ServiceProvider::UserPlayerPrefs(), ServiceProvider::LocalPlayerPrefs(),
                               [] { return RepositoryProvider::UserPropertiesRepository()->GetDate("days_since_install"); }, ask});
}

void CountSessions() {
    const auto rater = Provider::GetOrInstanciate<AppRaterService>(Rater);
    MessageBroker::Default().Receive<Shell::PlayerReadyEvent>().Subscribe(ForTheProcess, [rater] { rater->IncrementSessionCount(); });
}

}  // namespace

void RegisterRating() {
    Classes::Component<PreRaterView>("PreRaterView");
    Shell::AddView<PreRaterView>("PreRaterView", "popups");
    Singleton<AppRaterService>(ServiceProvider::AppRaterService, Rater);
    Singleton<OpenSupport>(ActionsProvider::OpenSupport,
                           [] { return std::make_shared<OpenSupport>(ServiceProvider::GameSettings(), ServiceProvider::SupportInfo()); });
    Shell::Boot::At(Shell::BootStep::Gameplay, CountSessions);
}

}  // namespace Vandrel::Device
