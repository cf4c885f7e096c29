#include "devtools/register.h"

#include "backend/accessors.h"
#include "backend/settings.h"
#include "board/level_transition.h"
#include "console/console.h"
#include "demos/feedback_demo.h"
#include "engine/application.h"
#include "engine/scene.h"
#include "panel/cheats.h"
#include "panel/debug_panel.h"
#include "panel/toggle_screen.h"
#include "panel/tools.h"
#include "shell/boot.h"

namespace Vandrel::Devtools {
namespace {

// A preview of a screen has neither a player nor a server, and shows the looks alone.
template <class View, class F>
void Present(F make) {
    Classes::Presenter<View>([make](const Ref<View>& view) -> std::shared_ptr<void> {
        if (QlvSettings::GetStringOrDefault("BackendUrl").empty()) return nullptr;
        return make(view);
    });
}

void RegisterPanel() {
    Classes::Component<DebugPanelView>("DebugPanelView");
    Classes::Component<CheatUrlSetter>("CheatUrlSetter");
    Classes::Component<DebugLoggerToggle>("DebugLoggerToggle");
    Classes::Component<ToggleScreen>("ToggleScreen");
    Classes::Component<DebugToggleComponent>("DebugToggleComponent");
    Present<DebugPanelView>([](const Ref<DebugPanelView>& view) {
        return std::make_shared<DebugPanelPresenter>(
            view, DebugPanelPresenter::Parts{ActionsProvider::GetLogoutAction(), ServiceProvider::PlatformUserAccountServiceAdapter(),
                                             ActionsProvider::NavigateToLogin(), ServiceProvider::LevelTransition()});
    });
    Present<ToggleScreen>([](const Ref<ToggleScreen>& screen) {
        screen->Load(ServiceProvider::ProvideOverrideableGameSettings(), ServiceProvider::Feature());
        return nullptr;
    });
}

void RegisterCheats() {
    Classes::Component<GameplayCheatView>("GameplayCheatView");
    Classes::Component<CheatsToggle>("CheatsToggle");
    Classes::Component<HexagonalCheatsToggle>("HexagonalCheatsToggle");
    Classes::Component<CheatsAvatarFrames>("CheatsAvatarFrames");
    Present<GameplayCheatView>(
        [](const Ref<GameplayCheatView>& view) { return std::make_shared<CheatPresenter>(view, ServiceProvider::CheatService()); });
    Present<CheatsToggle>([](const Ref<CheatsToggle>& toggle) {
        toggle->Follow(EventsProvider::EventObservable());
        return nullptr;
    });
    Present<HexagonalCheatsToggle>([](const Ref<HexagonalCheatsToggle>& toggle) {
        toggle->Follow(ServiceProvider::QlvEventBus());
        return nullptr;
    });
    Present<CheatsAvatarFrames>([](const Ref<CheatsAvatarFrames>& frames) {
        frames->Load(std::dynamic_pointer_cast<Users::IFrameOverride>(ServiceProvider::ProfileService()), ServiceProvider::CollectibleService(),
                     ServiceProvider::PlatformUserAccountServiceAdapter());
        return nullptr;
    });
}

void RegisterTools() {
    Classes::Component<DumpDebugInfo>("DumpDebugInfo");
    Classes::Component<TimeScaleEditor>("TimeScaleEditor");
    Classes::Component<UpdateInventoryStub>("UpdateInventoryStub");
    Classes::Component<GenerateRandomMailComponent>("GenerateRandomMailComponent");
    Classes::Component<DebugShakeDetection>("DebugShakeDetection");
    Classes::Component<UnityUIConsole>("UnityUIConsole");
    Classes::Component<UnityUILogMessage>("UnityUILogMessage");
    Classes::Component<DemoLoader>("DemoLoader");
    Classes::Component<DemoQuestFeedbackWidget>("DemoQuestFeedbackWidget");
    Present<UpdateInventoryStub>([](const Ref<UpdateInventoryStub>& tool) {
        tool->Load(ServiceProvider::UserResources());
        return nullptr;
    });
}

}  // namespace

void RegisterDevtools() {
    RegisterPanel();
    RegisterCheats();
    RegisterTools();
    // Players never see any of it.
    Shell::Boot::At(Shell::BootStep::Engine, [] {
        if (!Application::DevelopmentBuild()) return;
        DumpDebugInfo::Capture();
        UnityUIConsoleManager::Initialize({}, 100);
        Shell::Boot::Finished().Subscribe(ForTheProcess, [] { Instantiate("Devtools/Overlay"); });
    });
}

}  // namespace Vandrel::Devtools
