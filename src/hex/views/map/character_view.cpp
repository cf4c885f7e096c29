#include "views/map/character_view.h"

#include "foundation/easings.h"
#include "foundation/tween.h"

namespace Vandrel::Hex {

void CharacterView::SetStartingPosition(Vec2 at, int behind) {
    _jump.Clear();
    Object()->SetAnchoredPosition(at);
    Object()->SetSiblingIndex(behind);
    _here->SetActive(true);
}

void CharacterView::UpdatePosition(Vec2 to, int behind) {
    if (!Object()->ActiveInScene()) return SetStartingPosition(to, behind);
    _jump.Clear();
    _here->SetActive(false);
    Object()->SetAsLastSibling();
    _clips->Play("Jump").Subscribe(_jump);
    RxTween::Make(Object()->AnchoredPosition(), to, _movementDuration, Easings::CubicInOut)
        .Subscribe(
            _jump, [this](Vec2 at) { Object()->SetAnchoredPosition(at); }, {}, [this, to, behind] { SetStartingPosition(to, behind); });
}

}  // namespace Vandrel::Hex
