#include "wiring.h"

#include "analytics/event_tagger.h"
#include "backend/links.h"
#include "backend/register.h"
#include "device/support.h"
#include "engine/application.h"
#include "ui/default_popup.h"
#include "users/register.h"

namespace Vandrel {
namespace {

// Whatever closes the message leads to where there is a newer one.
void AskForUpdate() {
    const auto popup = ServiceProvider::MessagePopup();
    if (popup->IsActive()) return;
    Ui::Message message{"TID_out_of_date", "TID_notification_forced_update_qzv", "TID_update", "", {}};
    message.onClose = [](bool) {
        const std::string page = AppPage();
        page.empty() ? ActionsProvider::OpenSupport()->Execute() : Application::OpenUrl(page);
    };
    popup->Show(message).Subscribe(ForTheProcess);
}

void TagCampaign(const std::string& property, const std::string& value) { ServiceProvider::GetEventTagger()->SetUserProperty(property, value); }

const Wiring backend("backend", [] { RegisterBackend({AskForUpdate, TagCampaign, Users::RenewSession}); });

}  // namespace
}  // namespace Vandrel
