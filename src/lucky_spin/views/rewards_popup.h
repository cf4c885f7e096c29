#pragma once

#include "engine/animator.h"
#include "engine/button.h"
#include "engine/graphics.h"

namespace Vandrel::LuckySpin {

// What the wheel has brought. It is the player's already; this only celebrates it.
class LuckySpinRewardsPopup final : public Component {
public:
    void Show(const Sprite& picture, int amount);
    void OnEnabled() override;

private:
    Ref<Image> _icon = Field("icon", &_icon);
    Ref<Text> _amount = Field("amount", &_amount);
    Ref<Button> _acceptButton = Field("acceptButton", &_acceptButton);
    Ref<Animator> _animator = Field("animator", &_animator);
    AwaitedStates _awaited{this, &_animator, {"WQOPopupBaseOut"}};
    Disposer _shown;
};

}  // namespace Vandrel::LuckySpin
