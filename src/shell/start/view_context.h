#pragma once

#include "shell/navigator.h"

namespace Vandrel::Shell {

// The empty first screen. As soon as the start is over it hands over to the loading screen; it comes back, new, when
// the player logs out.
class ApplicationEntryView final : public UnityView {
protected:
    void DidAppear() override;
};

class ViewContext {
public:
    static void Initialize();  // the main navigator, with the entry view as its root
    static Ref<Navigator> CreateNavigator(const Ref<View>& applicationEntryView);
};

}  // namespace Vandrel::Shell
