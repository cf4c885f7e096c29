#pragma once

#include "shell/view.h"

namespace Vandrel::Users {

// Every way into an account. Made by the navigation service, shown as an overlay; it dismisses itself after a login.
class LoginView : public Shell::UnityView {
public:
    // Runs once, when a login succeeded, before the view dismisses itself.
    virtual Ref<LoginView> WithParameters(std::function<void()> onLogged) = 0;
};

}  // namespace Vandrel::Users
