#include "engine/scene.h"
#include "foundation/wiring.h"
#include "register_parts.h"
#include "settings/debug_info.h"
#include "settings/language_page.h"
#include "settings/region_page.h"
#include "settings/settings_popup.h"
#include "shell/global_objects.h"
#include "shell/view_providers.h"
#include "ui/settings.h"

namespace Vandrel::Ui {
namespace {

class OpenSettings final : public IOpenSettings {
public:
    void Execute() override {
        Shell::NavigateOptions options;
        options.type = Shell::NavigationType::OVERLAY;
        options.destroyOnUnload = true;
        options.useOverlay = false;  // it covers the whole screen
        Shell::Navigate(Shell::NavigationService::GetOrCreateInstance<SettingsProfilePopupView>(),
                        Shell::UnityGlobalObjectsProvider::GetMainNavigator(), options);
    }
};

}  // namespace

void RegisterSettings() {
    Classes::Component<SettingsProfilePopupView>("SettingsProfilePopupView");
    Classes::Component<LanguageView>("LanguageView");
    Classes::Component<LanguageItemView>("LanguageItemView");
    Classes::Component<RegionSelectorView>("RegionSelectorView");
    Classes::Component<RegionItemView>("RegionItemView");
    Classes::Component<DebugInfoView>("DebugInfoView");
    Shell::AddView<SettingsProfilePopupView>("SettingsProfilePopupView", "popups");
    Singleton<OpenSettings>(ActionsProvider::OpenSettings, [] { return std::make_shared<OpenSettings>(); });
}

}  // namespace Vandrel::Ui
