#include "views/rewards_popup.h"

#include "engine/object.h"

namespace Vandrel::LuckySpin {

void LuckySpinRewardsPopup::Show(const Sprite& picture, int amount) {
    _icon->SetPicture(picture);
    _icon->Object()->SetActive(bool(picture));
    _amount->SetValue(std::to_string(amount));
    Object()->SetActive(true);
}

void LuckySpinRewardsPopup::OnEnabled() {
    _shown.Clear();
    _acceptButton->SetEnabled(true);
    _acceptButton->Clicked()
        .TakeOne()
        .SelectMany([this] {
            _acceptButton->SetEnabled(false);
            _animator->SetTrigger("close");
            return _animator->WaitPlayed("WQOPopupBaseOut");
        })
        .Subscribe(_shown, [this] { Object()->SetActive(false); });
}

}  // namespace Vandrel::LuckySpin
