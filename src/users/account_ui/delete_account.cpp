#include "account_ui/delete_account.h"

#include "backend/links.h"
#include "backend/settings.h"
#include "backend/web_client.h"
#include "engine/application.h"

namespace Vandrel::Users {

std::string UnityDeleteAccountWidget::Page(SupportInfoProvider& info) {
    const auto page = ReactiveWebClient().Get(WholeLink(QlvSettings::GetStringOrDefault("HelpCentre", "/help")));
    page->AddQueryParam("topic", "delete_account");
    for (const auto& [name, value] : info.Get()) page->AddQueryParam(name, value);
    return page->GetAbsUrl();
}

void UnityDeleteAccountWidget::OnCreated() {
    _button->Clicked().Subscribe(*this, [this] { Application::OpenUrl(Page(*_info)); });
}

}  // namespace Vandrel::Users
