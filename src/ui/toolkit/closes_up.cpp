#include "toolkit/closes_up.h"

namespace Vandrel::Ui {

void ClosesUp::OnCreated() { OnLateUpdate(); }

float ClosesUp::Height() const {
    float height = -_spacing;
    for (int i = 0; i < Object()->ChildCount(); ++i)
        if (const Ref<SceneObject> row = Object()->Child(i); row->ActiveSelf()) height += row->Size().y + _spacing;
    return std::max(height, 0.0f);
}

void ClosesUp::OnLateUpdate() {
    const float free = std::max(Object()->Size().y - Height(), 0.0f), more = free - std::exchange(_closed, free);
    if (more == 0) return;
    _panel->SetSize(_panel->Size() - Vec2{0, more});
    for (const Ref<SceneObject>& one : _below) one->SetAnchoredPosition(one->AnchoredPosition() + Vec2{0, more});
}

}  // namespace Vandrel::Ui
