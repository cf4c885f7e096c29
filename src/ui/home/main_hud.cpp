#include "home/main_hud.h"

#include "ads/ads_provider.h"
#include "backend/game_settings.h"
#include "shell/messages.h"
#include "store/switches.h"
#include "ui/home.h"
#include "ui/settings.h"
#include "users/user_account.h"

namespace Vandrel::Ui {

void MainHudView::OnEnabled() {
    for (const Ref<Button>& button : {_settingsButton, _avatarButton})
        button->Clicked().Subscribe(_shown, [this] {
            _parts.Ads->Hide(Ads::AdsSpaceId::DashboardBanner);
            _parts.OpenSettings->Execute();
        });
    _plus->Object()->SetActive(Switches::Shop(*_parts.Settings));
    _plus->Clicked().Subscribe(_shown, [] { HomeTabBarInScene()->NavigateTo("ShopView"); });
    MessageBroker::Default().Receive<Shell::AccountChanged>().Subscribe(_shown, [this] { RefreshProfile(); });
    RefreshProfile();
}

void MainHudView::RefreshProfile() {
    _parts.Account->GetUserIdAsync().Subscribe(_shown, [this](const Users::UserId& user) { _avatar->Get<Users::IAvatarWidget>()->Load(user.Value); });
}

}  // namespace Vandrel::Ui
