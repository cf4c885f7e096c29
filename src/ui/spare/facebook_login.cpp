#include "spare/facebook_login.h"

#include "engine/object.h"
#include "foundation/event.h"

namespace Vandrel::Ui {

void FacebookLoginWidget::OnEnabled() {
    _shown.Clear();
    _facebookAPI->Init(ServiceProvider::FacebookService(), ServiceProvider::PlatformUserAccountServiceAdapter(),
                       std::make_shared<NotifyEventAdapter>(EventsProvider::NotifyEvent()));
    _fbLoginButton->Clicked().SelectMany([this] { return _facebookAPI->Login().OrLog(); }).Subscribe(_shown, [this] { Show(); });
    Show();
}
void FacebookLoginWidget::Show() { _fbLoginButton->Object()->SetActive(_facebookAPI->CanLogin()); }

}  // namespace Vandrel::Ui
