#pragma once

#include "shell/navigator.h"
#include "shell/session.h"

namespace Vandrel::Shell {

// The empty first screen. As soon as the start is over it hands over to the loading screen; it comes back, new, when
// the player logs out.
class ApplicationEntryView final : public UnityView {
public:
    void Provide(std::shared_ptr<INavigateToLoading> navigateToLoading) { _navigateToLoading = std::move(navigateToLoading); }

protected:
    void DidAppear() override;

private:
    std::shared_ptr<INavigateToLoading> _navigateToLoading;
};

class ViewContext {
public:
    static void Initialize();  // the main navigator, with the entry view as its root
    static Ref<Navigator> CreateNavigator(const Ref<View>& applicationEntryView);
};

}  // namespace Vandrel::Shell
