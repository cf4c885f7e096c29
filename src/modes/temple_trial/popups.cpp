#include "temple_trial/popups.h"

#include "engine/object.h"

namespace Vandrel::Modes::TempleTrial {

Observable<bool> ConfirmationPopup::Show() {
    return Observable<bool>::Defer([this] {
               Object()->SetAsLastSibling();
               Object()->SetActive(true);
               Enable(true);
               Observable<bool> answer = _confirmButton->Clicked().Select([] { return true; });
               if (_cancelButton) answer = answer.Merge(_cancelButton->Clicked().Select([] { return false; }));
               return answer.Take(1).SelectMany([this](bool confirmed) {
                   Enable(false);
                   _animator->SetTrigger("hide");
                   return _animator->WaitPlayed("Hide").Select([confirmed] { return confirmed; });
               });
           })
        .BoundTo(*this)
        .Finally([self = Object()] {
            if (self) self->SetActive(false);
        });
}

void ConfirmationPopup::Enable(bool on) {
    _confirmButton->SetEnabled(on);
    if (_cancelButton) _cancelButton->SetEnabled(on);
}

Observable<Unit> WinPopUp::Show(const Row& code, int reward) {
    return ConfirmationPopup::Show().AsUnit().DoOnSubscribe([this, code, reward] {
        if (_rowView) _rowView->ShowRow(code);
        _labelReward->SetValue(std::to_string(reward));
    });
}

Observable<Unit> EndGamePopUpView::Show(const Row& code) {
    return ConfirmationPopup::Show().AsUnit().DoOnSubscribe([this, code] { _rowView->ShowRow(code); });
}

}  // namespace Vandrel::Modes::TempleTrial
