#include "wiring.h"

#include "analytics/event_tagger.h"
#include "backend/register.h"
#include "backend/settings.h"
#include "engine/application.h"
#include "ui/default_popup.h"
#include "users/register.h"

namespace Vandrel {
namespace {

// Whatever closes the message leads to the store.
void AskForUpdate() {
    const auto popup = ServiceProvider::MessagePopup();
    if (popup->IsActive()) return;
    Ui::Message message{"TID_out_of_date", "TID_notification_forced_update_qzv", "TID_update", "", {}};
    message.onClose = [](bool) { Application::OpenUrl(MarketSettings::AppUrl()); };
    popup->Show(message).Subscribe(ForTheProcess);
}

void TagCampaign(const std::string& property, const std::string& value) { ServiceProvider::GetEventTagger()->SetUserProperty(property, value); }

const Wiring backend("backend", [] { RegisterBackend({AskForUpdate, TagCampaign, Users::RenewSession}); });

}  // namespace
}  // namespace Vandrel
