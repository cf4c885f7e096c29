#include "spare/ladder.h"

#include "engine/graphics.h"
#include "foundation/easings.h"
#include "foundation/tween.h"

namespace Vandrel::Board {

float LadderView::SetAlpha(const Ref<SceneObject>& container, float alpha) {
    container->GetOrAdd<CanvasGroup>()->SetAlpha(alpha);
    return alpha;
}

void LadderView::ShowMask() {
    if (const Ref<Mask> mask = Object()->InChildren<Mask>(true)) {
        if (const Ref<Graphic> picture = mask->Object()->Get<Graphic>()) picture->SetEnabled(true);
    }
}

void LadderView::HideMask() {
    if (const Ref<Mask> mask = Object()->InChildren<Mask>(true)) {
        if (const Ref<Graphic> picture = mask->Object()->Get<Graphic>()) picture->SetEnabled(false);
    }
}

Observable<Unit> LadderView::Focus(const Ref<SceneObject>& container) {
    _startedPosition = container->WorldPosition();
    SetAlpha(container, 0);
    return Observable<Unit>::Defer([self = Ref<LadderView>(this), container] {
        self->HideMask();
        self->_originalParent = container->Parent();
        self->_prevSiblingIndex = self->Object()->SiblingIndex();
        container->SetParent(self->Object()->Parent());
        self->Object()->SetAsLastSibling();
        return RxTween::Make(0.0f, 1.0f, 0.25f, Easings::Linear)
            .Do([self, container](float alpha) { self->SetAlpha(container, alpha); })
            .TakeLast()
            .AsUnit();
    });
}

Observable<Unit> LadderView::Unfocus(const Ref<SceneObject>& container) {
    SetAlpha(container, 1);
    container->SetWorldPosition(_startedPosition);
    return RxTween::Make(1.0f, 0.0f, 0.25f, Easings::Linear)
        .Do([self = Ref<LadderView>(this), container](float alpha) { self->SetAlpha(container, alpha); })
        .TakeLast()
        .AsUnit()
        .Do([self = Ref<LadderView>(this), container] {
            self->ShowMask();
            container->SetParent(self->_originalParent);
            self->Object()->SetSiblingIndex(self->_prevSiblingIndex);
        });
}

}  // namespace Vandrel::Board
