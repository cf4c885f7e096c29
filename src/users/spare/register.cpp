#include "spare/register.h"

#include "backend/accessors.h"
#include "engine/scene.h"
#include "foundation/wiring.h"
#include "spare/account_widgets.h"
#include "spare/tutorial_progress.h"
#include "texts/translator.h"

namespace Vandrel::Users {

void RegisterSpare() {
    Singleton<TutorialProgressService>(ServiceProvider::TutorialProgressService, [] {
        return std::make_shared<TutorialProgressService>(ServiceProvider::UserPlayerPrefs(), ServiceProvider::PlatformUserAccountServiceAdapter(),
                                                    Translation::TranslatorProvider::GetCurrentLanguage);
    });
    Classes::Component<ChangePasswordFormWidget>("ChangePasswordForm");
    Classes::DataAsset<DefaultPasswordValidationService>("DefaultPasswordValidationService");
    Classes::Component<LogoutButtonWidget>("LogoutButton");
    Classes::Component<UserUnificationConfirmationWidget>("UserUnificationConfirmation");
}

}  // namespace Vandrel::Users
