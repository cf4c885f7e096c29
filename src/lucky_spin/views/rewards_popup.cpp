#include "views/rewards_popup.h"

#include "engine/object.h"

namespace Vandrel::LuckySpin {

void LuckySpinRewardsPopup::Show(const Sprite& picture, const std::string& amount) {
    _icon->SetPicture(picture);
    _icon->Object()->SetActive(bool(picture));
    _amount->SetValue(amount);
    _popup->Show();
}

void LuckySpinRewardsPopup::OnEnabled() {
    _shown.Clear();
    _acceptButton->SetEnabled(true);
    _acceptButton->Clicked()
        .TakeOne()
        .SelectMany([this] {
            _acceptButton->SetEnabled(false);
            return _popup->Close();
        })
        .Subscribe(_shown);
}

}  // namespace Vandrel::LuckySpin
