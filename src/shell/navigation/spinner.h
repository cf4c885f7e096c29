#pragma once

#include "shell/view.h"

namespace Vandrel::Shell {

class SpinnerLoadingView final : public UnityView {
public:
    void Close() { DismissOverlay(); }
};

}  // namespace Vandrel::Shell
