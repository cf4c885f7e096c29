#include "engine/scene.h"
#include "shell/view_providers.h"
#include "start/loading_view.h"
#include "start/opening.h"
#include "ui/parts.h"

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

std::shared_ptr<Shell::INavigateToLoading> MakeNavigateToLoading() { return std::make_shared<NavigateToLoading>(); }

void RegisterLoading() {
    Classes::Component<VandrelSplashView>("VandrelSplashView");
    Classes::Component<PreLoadingView>("PreLoadingView");
    Classes::Component<LoadingView>("LoadingView");
    Shell::AddView<LoadingView>("Loading", "screens");
}

}  // namespace Vandrel::Ui
