#pragma once

#include "engine/back_behaviour.h"
#include "shell/view.h"

namespace Vandrel::Shell {

class SpinnerLoadingView final : public UnityView {
public:
    void OnCreated() override {
        Object()->GetOrAdd<BackBehaviour>()->CloseWhenBackButton([] { return true; });  // or something would open beneath
    }
    void Close() { DismissOverlay(); }
};

}  // namespace Vandrel::Shell
