#pragma once

#include "engine/button.h"
#include "engine/graphics.h"
#include "ui/popup_display_handler.h"

namespace Vandrel::LuckySpin {

// What the wheel has brought. It is the player's already; this only celebrates it.
class LuckySpinRewardsPopup final : public Component {
public:
    void Show(const Sprite& picture, const std::string& amount);
    void OnEnabled() override;

private:
    Ref<Image> _icon = Field("icon", &_icon);
    Ref<Text> _amount = Field("amount", &_amount);
    Ref<Button> _acceptButton = Field("acceptButton", &_acceptButton);
    Ref<Ui::PopupDisplayHandler> _popup = Field("popup", &_popup);
    Disposer _shown;
};

}  // namespace Vandrel::LuckySpin
