#pragma once

#include "engine/button.h"
#include "ui/popup_display_handler.h"

namespace Vandrel::Board {

// Asks whether to leave the game. Its object is active while it shows.
class ExitGamePopupView final : public Component {
public:
    void Show();
    void Close();
    bool IsShown() const { return Object()->ActiveInScene(); }
    void OnEnabled() override;
    void OnDisabled() override { _shown.Clear(); }

private:
    Ref<Button> _confirmButton = Field("confirm", &_confirmButton);
    Ref<Button> _cancelButton = Field("cancel", &_cancelButton);
    Ref<Ui::PopupDisplayHandler> _popup = Field("popup", &_popup);
    bool _closing = false;
    Disposer _shown;
};

}  // namespace Vandrel::Board
