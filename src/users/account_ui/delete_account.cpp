#include "account_ui/delete_account.h"

#include "backend/links.h"
#include "backend/settings.h"
#include "backend/web_client.h"
#include "engine/application.h"
#include "users/delete_account.h"

namespace Vandrel::Users {

std::string UnityDeleteAccountWidget::Page() {
    const auto page = ReactiveWebClient().Get(WholeLink(QlvSettings::GetStringOrDefault("HelpCentre", "/help")));
    page->AddQueryParam("topic", "delete_account");
    for (const auto& [name, value] : ServiceProvider::SupportInfo()->Get()) page->AddQueryParam(name, value);
    return page->GetAbsUrl();
}

void UnityDeleteAccountWidget::OnCreated() {
    _button->Clicked().Subscribe(*this, [] { Application::OpenUrl(Page()); });
}

}  // namespace Vandrel::Users
