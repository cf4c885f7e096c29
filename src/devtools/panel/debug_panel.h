#pragma once

#include "engine/dropdown.h"
#include "engine/graphics.h"
#include "engine/toggle.h"
#include "panel/url_setter.h"
#include "shell/session.h"
#include "shell/transition.h"
#include "users/user_account.h"

namespace Vandrel::Devtools {

// The panel that a beetle at the screen's edge opens.
class DebugPanelView final : public Component {
public:
    void Show(const std::string& user);  // or hides it
    void CopyUserId(const Users::UserId& userId);

    Observable<Unit> OpenClicked() const { return _opened; }
    Observable<Unit> CopyClicked() const { return _copyUserIdButton->Clicked(); }
    Observable<Unit> ResetClicked() const { return _resetSessionButton->Clicked(); }
    Observable<Unit> LoadingClicked() const { return _loadingButton->Clicked(); }
    const Ref<CheatUrlSetter>& BackendUrl() const { return _backendUrlSetter; }
    const Ref<CheatUrlSetter>& PlatformUrl() const { return _platformBackendUrlSetter; }
    bool LeavesPlatformAlone() const { return _configPlatformBackend->On(); }

private:
    void OnCreated() override;
    void OnStarted() override { _content->SetActive(false); }
    void OpenDemo();

    std::vector<Ref<Button>> _openButtons = Field("openButtons", &_openButtons);
    Ref<SceneObject> _content = Field("content", &_content);
    Ref<Text> _userId = Field("userId", &_userId);
    Ref<Button> _copyUserIdButton = Field("copyUserIdButton", &_copyUserIdButton);
    Ref<Button> _resetSessionButton = Field("resetSessionButton", &_resetSessionButton);
    Ref<Button> _crashButton = Field("crashButton", &_crashButton);
    Ref<Button> _loadingButton = Field("loadingButton", &_loadingButton);
    Ref<Dropdown> _dropDownMinigames = Field("dropDownMinigames", &_dropDownMinigames);
    Ref<Button> _minigameButton = Field("minigameButton", &_minigameButton);
    Ref<Button> _consoleButton = Field("consoleButton", &_consoleButton);
    Ref<CheatUrlSetter> _backendUrlSetter = Field("backendUrlSetter", &_backendUrlSetter);
    Ref<CheatUrlSetter> _platformBackendUrlSetter = Field("platformBackendUrlSetter", &_platformBackendUrlSetter);
    Ref<Toggle> _configPlatformBackend = Field("configPlatformBackend", &_configPlatformBackend);
    Subject<Unit> _opened;
    Ref<SceneObject> _demo;
};

class DebugPanelPresenter {
public:
    struct Parts {
        std::shared_ptr<Shell::ILogoutProfile> logout;
        std::shared_ptr<Users::IUserAccountService> account;
        std::shared_ptr<Shell::INavigateToLogin> navigateToLogin;
        std::shared_ptr<Shell::IOverlayTransition> loading;
        std::function<void()> forgetUser;  // here alone: his server can't be asked
    };
    DebugPanelPresenter(const Ref<DebugPanelView>& view, Parts parts);
    void Open() { _view->Show(_parts.account->GetUserId().Value); }
    void CopyUserId() { _view->CopyUserId(_parts.account->GetUserId()); }
    void ResetSession();

private:
    Observable<Unit> LogOut();
    void EnvironmentChanged(CheatEnvironment environment);
    void ShowLoadScreen();

    Ref<DebugPanelView> _view;
    Parts _parts;
    Lifetime _life;
};

}  // namespace Vandrel::Devtools
