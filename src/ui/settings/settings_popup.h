/*
 * Declares a popup that shows settings and account data and leaves the decisions to a presenter it
 * owns. Provide stores the services. The presenter answers through the public methods: the sound
 * switches at its start, a hint or a success message after a password attempt, and Close once it
 * has accepted a close request. It knows the popup by plain reference, so the popup has to outlive
 * it.
 */
#pragma once

#include "engine/animator.h"
#include "engine/button.h"
#include "engine/graphics.h"
#include "engine/text_input.h"
#include "engine/toggle.h"
#include "settings/language_page.h"
#include "settings/region_page.h"
#include "settings/settings_presenter.h"
#include "shell/view.h"

namespace Vandrel {
// Shared pointers may point to types that are merely declared, so this header doesn't need the
// services' full definitions.
class IGameSettingsService;
class IRegionService;
namespace Board {
class ILevelStarsService;
}
namespace Shell {
class IGetUserProfile;
}
namespace Translation {
class ITranslatorService;
}
}  // namespace Vandrel

namespace Vandrel::Ui {

struct SettingsParts {
    SettingsProfilePopupViewPresenter::Services Presenter;
    std::shared_ptr<Shell::IGetUserProfile> Player;
    std::shared_ptr<Board::ILevelStarsService> Stars;
    std::shared_ptr<IGameSettingsService> Settings;
    std::shared_ptr<Translation::ITranslatorService> Languages;
    std::shared_ptr<IRegionService> Regions;
};

// Settings and profile: a page with everything, and further ones for the account, the language and the region.
class SettingsProfilePopupView final : public Shell::UnityView {
public:
    SettingsProfilePopupView();
    ~SettingsProfilePopupView() override;
    // Stores the bundle and starts nothing, so it has to come before whatever builds a presenter
    // from these parts.
    void Provide(SettingsParts parts) { _parts = std::move(parts); }
    // The presenter passes true for a volume above zero, so 0.3 arrives as on, just as 1 does.
    void InitializeSoundSettings(bool music, bool effects);
    void ShowPasswordHint(const std::string& key, bool wrong);
    void ShowPasswordChangeSuccess();
    // The presenter sets its leaving flag before it calls this, so a second press doesn't come
    // through it again.
    void Close();

protected:
    void DidLoad() override;
    void DidAppear() override;

private:
    void ShowPage(const Ref<SceneObject>& page);
    void InitializePopup();
    void ShowLanguageAndRegion();
    void ListenToPages();
    void ListenToPasswords();

    // Field gets the member's own address and a quoted name. The name is a separate string, so
    // renaming a member doesn't change it.
    Ref<SceneObject> _settings = Field("settings", &_settings);
    Ref<SceneObject> _profile = Field("profile", &_profile);
    Ref<LanguageView> _language = Field("language", &_language);
    Ref<RegionSelectorView> _region = Field("region", &_region);
    std::vector<Ref<Button>> _closeButtons = Field("close", &_closeButtons);
    std::vector<Ref<Button>> _backButtons = Field("back", &_backButtons);  // from any page to the first

    Ref<SceneObject> _avatar = Field("avatar", &_avatar);
    std::vector<Ref<Text>> _names = Field("names", &_names);
    std::vector<Ref<Text>> _emails = Field("emails", &_emails);
    Ref<Text> _stars = Field("stars", &_stars);
    Ref<Button> _profileButton = Field("profileButton", &_profileButton);
    Ref<SceneObject> _guest = Field("guest", &_guest);  // what stands on the account's page for all others
    Ref<Toggle> _musicToggle = Field("music", &_musicToggle);
    Ref<Toggle> _sfxToggle = Field("effects", &_sfxToggle);
    Ref<Button> _languageButton = Field("languageButton", &_languageButton);
    Ref<Text> _languageText = Field("languageText", &_languageText);
    Ref<Image> _languageFlag = Field("languageFlag", &_languageFlag);
    Ref<Button> _regionButton = Field("regionButton", &_regionButton);
    Ref<Text> _regionText = Field("regionText", &_regionText);
    Ref<Image> _regionFlag = Field("regionFlag", &_regionFlag);
    Ref<Button> _supportButton = Field("support", &_supportButton);
    Ref<Button> _logoutButton = Field("logout", &_logoutButton);
    Ref<Button> _termsButton = Field("terms", &_termsButton);

    Ref<TextInput> _password = Field("password", &_password);
    Ref<TextInput> _confirmation = Field("confirmation", &_confirmation);
    Ref<Button> _saveButton = Field("save", &_saveButton);
    Ref<Text> _passwordText = Field("passwordHint", &_passwordText);
    Ref<Animator> _passwordCard = Field("passwordCard", &_passwordCard);
    Ref<SceneObject> _facebook = Field("facebook", &_facebook);

    SettingsParts _parts;
    // Declared last, so it is destroyed first, while the members it can reach through its
    // reference still exist.
    std::unique_ptr<SettingsProfilePopupViewPresenter> _presenter;
};

}  // namespace Vandrel::Ui
