#include "spare/register.h"

#include "engine/scene.h"
#include "spare/account_widgets.h"

namespace Vandrel::Users {

void RegisterSpare() {
    Classes::Component<ChangePasswordFormWidget>("ChangePasswordForm");
    Classes::DataAsset<DefaultPasswordValidationService>("DefaultPasswordValidationService");
    Classes::Component<LogoutButtonWidget>("LogoutButton");
    Classes::Component<UserUnificationConfirmationWidget>("UserUnificationConfirmation");
}

}  // namespace Vandrel::Users
