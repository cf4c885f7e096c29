#include "support/open_support.h"

#include "backend/game_settings.h"
#include "backend/links.h"
#include "backend/settings.h"
#include "backend/web_client.h"
#include "engine/application.h"
#include "users/delete_account.h"

namespace Vandrel::Device {

void OpenSupport::Execute() {
    std::string page = _settings->GetString("app_rater_support_url", "");
    if (page.empty()) page = QlvSettings::GetStringOrDefault("HelpCentre", "/help");
    const auto request = ReactiveWebClient().Get(WholeLink(page));
    for (const auto& [name, value] : _info->Get()) request->AddQueryParam(name, value);
    Application::OpenUrl(request->GetAbsUrl());
}

}  // namespace Vandrel::Device
