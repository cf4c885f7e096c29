#include "account_ui/delete_account.h"

#include "account_ui/links.h"
#include "backend/settings.h"
#include "backend/web_client.h"
#include "engine/application.h"
#include "users/delete_account.h"

namespace Vandrel::Users {

std::string WholeLink(const std::string& link) {
    if (!link.starts_with('/')) return link;
    const std::string backend = QlvSettings::GetStringOrDefault("BackendUrl");
    return backend.substr(0, backend.find('/', backend.find("://") + 3)) + link;
}

void UnityDeleteAccountWidget::OnCreated() {
    _button->Clicked().Subscribe(*this, [] {
        const auto page = ReactiveWebClient().Get(WholeLink(QlvSettings::GetStringOrDefault("HelpCentre", "/help")));
        page->AddQueryParam("topic", "delete_account");
        for (const auto& [name, value] : ServiceProvider::SupportInfo()->Get()) page->AddQueryParam(name, value);
        Application::OpenUrl(page->GetAbsUrl());
    });
}

}  // namespace Vandrel::Users
