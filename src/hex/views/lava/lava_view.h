#pragma once

#include "engine/animator.h"
#include "engine/graphics.h"
#include "engine/object.h"

namespace Vandrel::Hex {

// The lava that rises over the map, and the bar on which it runs after the cat.
class UnityHexLevelTimerView final : public Component {
public:
    void ShowLavaBy(const Sprite& look);
    void Hide();
    // In stage units from the screen's lower left corner.
    void ShowSurface(float height, Vec2 cat, float gate);
    void ShowHurryFeedback() { _volcano->SetTrigger("out-of-time"); }

private:
    Ref<Image> _lava = Field("lava", &_lava);
    Ref<SceneObject> _heat = Field("heat", &_heat);  // flames and a cry around a cat with hot feet
    Ref<SceneObject> _chase = Field("chase", &_chase);
    Ref<Image> _fill = Field("fill", &_fill);
    Ref<SceneObject> _head = Field("head", &_head);
    Ref<Animator> _volcano = Field("volcano", &_volcano);
};

}  // namespace Vandrel::Hex
