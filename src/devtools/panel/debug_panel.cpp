#include "panel/debug_panel.h"

#include "console/console.h"
#include "device/crash_reports.h"
#include "engine/application.h"
#include "engine/back_behaviour.h"
#include "engine/resources.h"
#include "engine/scene.h"
#include "shell/canvases.h"

namespace Vandrel::Devtools {

void DebugPanelView::OnCreated() {
    for (const Ref<Button>& button : _openButtons) button->Clicked().Subscribe(*this, [this] { _opened.OnNext(); });
    _crashButton->Clicked().Subscribe(*this, [] { Device::CrashlyticsUtils::ForceNativeCrash(); });
    _loadingButton->Clicked().Subscribe(*this, [this] { _content->SetActive(false); });  // it lies over the curtain
    _consoleButton->Clicked().Subscribe(*this, [this] {
        _content->SetActive(false);
        UnityUIConsoleManager::ShowConsole();
    });
    std::vector<std::string> demos;
    for (const std::string& file : Resources::Below("Demo"))
        if (file.rfind('/') == 4 && file.ends_with(".tmpl")) demos.push_back(file.substr(5, file.size() - 10));
    _dropDownMinigames->SetOptions(demos);
    _minigameButton->Clicked().Subscribe(*this, [this] { OpenDemo(); });
}

void DebugPanelView::Show(const std::string& user) {
    _content->SetActive(!_content->ActiveSelf());
    _userId->SetValue("UserID: " + user);
}

void DebugPanelView::CopyUserId(const Users::UserId& userId) { Application::CopyToClipboard(userId.Value); }

// Over the game, which waits beneath it until the back key is pressed.
void DebugPanelView::OpenDemo() {
    if (_demo) _demo->Destroy();
    _demo = SceneObject::Create("Demo", Shell::CanvasBuilder::GetCanvas().WithId("demos").WithName("Demos").WithSortOrder(350).Create());
    _demo->StretchOverParent();
    _demo->Add<BackBehaviour>()->CloseWhenBackButton([demo = _demo] { return demo->Destroy(), true; });
    _content->SetActive(false);
    Instantiate("Demo/" + _dropDownMinigames->SelectedText(), _demo)->SetActive(true);
}

DebugPanelPresenter::DebugPanelPresenter(const Ref<DebugPanelView>& view, Parts parts) : _view(view), _parts(std::move(parts)) {
    view->OpenClicked().Subscribe(_life, [this] { Open(); });
    view->CopyClicked().Subscribe(_life, [this] { CopyUserId(); });
    view->ResetClicked().Subscribe(_life, [this] { ResetSession(); });
    view->LoadingClicked().Subscribe(_life, [this] { ShowLoadScreen(); });
    // The player logs out where he was logged in: another server gets neither his token nor his last requests.
    view->BackendUrl()->Before([this] { return _view->LeavesPlatformAlone() ? Observable<Unit>::Return(Unit()) : LogOut(); });
    view->BackendUrl()->OnEnvironmentChanged().Subscribe(_life, [this](CheatEnvironment environment) { EnvironmentChanged(environment); });
}

Observable<Unit> DebugPanelPresenter::LogOut() {
    if (_parts.account->GetUserId().Value.empty()) return Observable<Unit>::Return(Unit());
    // Whoever leaves a server that is gone is only forgotten.
    const auto gone = Timer(TimeSpan::FromSeconds(4)).SelectMany([] { return Observable<Unit>::Throw(std::runtime_error("the server is silent")); });
    return Merge(_parts.logout->Execute(), gone).Take(1).Catch([forget = _parts.forgetUser](const std::exception&) {
        forget();
        return Observable<Unit>::Return(Unit());
    });
}

void DebugPanelPresenter::ResetSession() {
    if (_parts.account->GetUserId().Value.empty()) return;
    _parts.logout->Execute().OrLog().Subscribe(_life, [this] { _parts.navigateToLogin->Execute(); });
}

// Players are known to both halves of a server or to neither.
void DebugPanelPresenter::EnvironmentChanged(CheatEnvironment environment) {
    if (_view->LeavesPlatformAlone()) return;
    _view->PlatformUrl()->SetUrl(environment);
    _parts.navigateToLogin->Execute();
}

// The curtain closes and opens again, with nothing behind it but what was there.
void DebugPanelPresenter::ShowLoadScreen() {
    const Ref<SceneObject> nothing = SceneObject::Create("Nothing", _view->Object());
    const auto loading = _parts.loading;
    loading->In({}, nothing, {}, [loading, nothing] {
        loading->Out({}, nothing, {}, {});
        if (nothing) nothing->Destroy();
    });
}

}  // namespace Vandrel::Devtools
