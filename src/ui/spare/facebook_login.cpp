#include "spare/facebook_login.h"

#include "engine/object.h"

namespace Vandrel::Ui {

void FacebookLoginWidget::OnEnabled() {
    _shown.Clear();
    _fbLoginButton->Clicked().SelectMany([this] { return _facebookAPI->Login().OrLog(); }).Subscribe(_shown, [this] { Show(); });
    Show();
}
void FacebookLoginWidget::Show() { _fbLoginButton->Object()->SetActive(_facebookAPI->CanLogin()); }

}  // namespace Vandrel::Ui
