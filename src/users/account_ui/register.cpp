#include "account_ui/delete_account.h"
#include "account_ui/email_login_form.h"
#include "account_ui/social_login_button.h"
#include "avatars/avatar_widget.h"
#include "engine/scene.h"
#include "register_parts.h"
#include "signin/facebook_api.h"
#include "tracking/tracking_prompt.h"

namespace Vandrel::Users {

void RegisterAccountWidgets() {
    Classes::Component<EmailLoginFormWidget>("EmailLoginForm");
    Classes::Component<FacebookLoginButtonWidget>("FacebookLoginButton");
    Classes::Component<GoogleLoginButtonWidget>("GoogleLoginButton");
    Classes::Component<AppleLoginButtonWidget>("AppleLoginButton");
    Classes::Component<TMPInputFieldDisableSuggestions>("TMPInputFieldDisableSuggestions");
    Classes::Component<UnityDeleteAccountWidget>("DeleteAccount");
    Classes::Component<AvatarWidget>("AvatarWidget");
    Classes::Component<GameIDFAPopupWidget>("TrackingPrompt");
    Classes::DataAsset<ScriptableWQOFacebookApi>("FacebookApi");
    Classes::DataAsset<ScriptableStubFacebookApi>("StubFacebookApi");
}

}  // namespace Vandrel::Users
