#include "views/popups/popup.h"

namespace Vandrel::Hex {

void UnityHexBasePopup::DidAppear() {
    for (std::size_t i = 0; i < _buttons.size(); ++i) _buttons[i]->Clicked().Subscribe(Appearance(), [this, i] { Pressed(int(i)); });
}

void UnityHexBasePopup::Close(int answer) {
    EnableButtons(false);
    LeaveWith(answer);
}

void UnityHexBasePopup::EnableButtons(bool on) {
    for (const Ref<Button>& button : _buttons) button->SetEnabled(on);
}

}  // namespace Vandrel::Hex
