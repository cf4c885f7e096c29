#pragma once

#include "shell/view.h"

namespace Vandrel::Ui {

// Stands where a screen will be one day.
class ComingSoonView final : public Shell::UnityView {
protected:
    void DidAppear() override;
};

}  // namespace Vandrel::Ui
