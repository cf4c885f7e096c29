#pragma once

#include "shell/view.h"
#include "ui/loading_spinner.h"

namespace Vandrel::Ui {

class SpinnerLoadingView final : public Shell::UnityView {
public:
    void Close() { DismissOverlay(); }
};

class LoadingSpinner final : public ILoadingSpinner {
public:
    void Show() override;
    void Hide() override;
};

}  // namespace Vandrel::Ui
