#include "engine/scene.h"
#include "foundation/wiring.h"
#include "register_parts.h"
#include "shell/session.h"
#include "shell/view_providers.h"
#include "start/loading_view.h"
#include "start/opening.h"

namespace Vandrel::Ui {
namespace {

class NavigateToLoading final : public Shell::INavigateToLoading {
public:
    void Execute(const Ref<Shell::Navigator>& navigator) override {
        Shell::NavigateOptions options;
        options.type = Shell::NavigationType::REPLACE_AS_ROOT;
        options.destroyOnUnload = true;
        Shell::Navigate(Shell::NavigationService::GetOrCreateInstance<LoadingView>(), navigator, options);
    }
};

}  // namespace

void RegisterLoading() {
    Classes::Component<Splash::VandrelSplashComponent>("VandrelSplashComponent");
    Classes::Component<VandrelSplashView>("VandrelSplashView");
    Classes::Component<PreLoadingView>("PreLoadingView");
    Classes::Component<LoadingView>("LoadingView");
    Shell::AddView<LoadingView>("Loading", "screens");
    Singleton<NavigateToLoading>(ActionsProvider::NavigateToLoading, [] { return std::make_shared<NavigateToLoading>(); });
}

}  // namespace Vandrel::Ui
