#include "idols/views/popups.h"

namespace Vandrel::Idols {

void IdolPopup::Leave(const char* trigger, const char* state) {
    if (std::exchange(_isLeaving, true)) return;
    _animator->SetTrigger(trigger);
    _animator->WaitPlayed(state).Subscribe(*this, [this] { DismissOverlay(); });
}

void IdolPopup::OnDestroyed() {
    if (!_hasLeft) return;  // the program ends
    const ReplaySubject<Unit> gone = _gone;
    gone.OnNext();
    gone.OnCompleted();
}

void UnityIdolAcquiredView::DidAppear() {
    _nextButton->Clicked().Subscribe(Appearance(), [this] { Leave("clickedNext", "HexIdolOut"); });
    _closeButton->Clicked().Subscribe(Appearance(), [this] { Leave("clickedClose", "HexIdolOut"); });
}

void UnityIdolTutorialView::DidAppear() {
    for (const Ref<Button>& button : {_closeButton, _closeButtonBottom})
        button->Clicked().Subscribe(Appearance(), [this] { Leave("close", "HexIdolTutorialOut"); });
}

UnityIdolUsagePopupView::UnityIdolUsagePopupView() {
    Operation("Mended", [this](const std::string&) { _figure->Show(_after); });
}

void UnityIdolUsagePopupView::ShowWith(const Idol& before, const std::string& tile) {
    _figure->Show(before);
    _after = before.WithEnergyDiscountedByOneUse();
    _tileBase->SetPicture({"art/hex-base-" + (tile == "star" ? "night" : tile)});
    _tileDrawing->SetPicture({"art/hex-" + tile});
}

void UnityIdolUsagePopupView::DidAppear() {
    Leave("show", "Hide");
    _skip->Clicked().Subscribe(Appearance(), [this] { _animator->SetTrigger("skip"); });
}

}  // namespace Vandrel::Idols
