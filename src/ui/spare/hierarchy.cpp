#include "spare/hierarchy.h"

namespace Vandrel::Ui {

void RestoreHierarchyTransforms(const Ref<SceneObject>& target, const Ref<SceneObject>& source) {
    const Vec2 position = source->AnchoredPosition(), delta = source->SizeDelta();
    target->SetAnchors(source->AnchorMin(), source->AnchorMax());
    target->SetSizeDelta(delta);
    target->SetAnchoredPosition(position);
    target->SetScale(source->Scale());
    for (const Ref<SceneObject>& child : target->Children())
        for (const Ref<SceneObject>& like : source->Children())
            if (child->Name() == like->Name()) RestoreHierarchyTransforms(child, like);
}

}  // namespace Vandrel::Ui
