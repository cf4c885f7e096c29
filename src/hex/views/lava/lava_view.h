#pragma once

#include "engine/animator.h"
#include "engine/graphics.h"
#include "engine/object.h"

namespace Vandrel::Hex {

// The lava that rises over the map, and the bar on which it runs after the cat. Places are stage units from the screen's
// lower left corner.
class UnityHexLevelTimerView final : public Component {
public:
    void SetLook(const Sprite& lava) { _lava->SetPicture(lava); }
    void Show(bool shown);
    void SetChase(float from, float gate) { _from = from, _gate = gate; }  // heights between which it runs
    void ShowSurface(float height, Vec2 cat);                              // it rises at once, and sinks slowly
    void ShowHurryFeedback() { _volcano->SetTrigger("out-of-time"); }
    void OnUpdate() override;

private:
    void Place();

    Ref<Image> _lava = Field("lava", &_lava);
    Ref<SceneObject> _heat = Field("heat", &_heat);  // flames and a cry around a cat with hot feet
    Ref<Image> _pawn = Field("pawn", &_pawn);
    Sprite _calmPawn = Field("calmPawn", &_calmPawn);
    Sprite _hotPawn = Field("hotPawn", &_hotPawn);
    Ref<SceneObject> _chase = Field("chase", &_chase);
    Ref<Image> _fill = Field("fill", &_fill);
    Ref<SceneObject> _head = Field("head", &_head);
    Ref<Animator> _volcano = Field("volcano", &_volcano);
    float _rocked = 0;  // 0 to 1
    float _surface = -1000, _target = -1000, _from = 0, _gate = 1;
    Vec2 _cat;
};

}  // namespace Vandrel::Hex
