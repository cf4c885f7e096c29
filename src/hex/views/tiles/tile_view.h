#pragma once

#include "engine/animator.h"
#include "engine/button.h"
#include "engine/graphics.h"
#include "engine/object.h"
#include "views/tiles/tile_look.h"

namespace Vandrel::Hex {

// One hexagon of the map. It shows what it is told at once, and with a motion while the player looks on.
class UnityGridTile final : public Component {
public:
    void OnEnabled() override;  // also when a question has gone: the hint goes on
    void Show(const Tile& tile);
    void SetInteractable(bool on);
    void SetWithinReach(bool on);  // the cat stands beside it
    void SetEnlightened(bool on);  // the hint
    void SetCategoryOnFog(bool on) { _categoryOnFog = on; }
    void Play(const char* clip);  // a motion that changes nothing
    void Rise(float delay);       // out of the ground, seconds from now
    Observable<Unit> Clicked();   // one that takes no touch trembles
    Sprite Drawing() const { return _drawing->Picture(); }
    Ref<SceneObject> Tappable() const { return _isInteractable ? _touch->Object() : Ref<SceneObject>(); }

private:
    void Dress();
    bool IsToDo() const;
    void ShowLight();
    const char* MotionTo(const Tile& next) const;

    Ref<Button> _touch = Field("touch", &_touch);
    Ref<SceneObject> _body = Field("body", &_body);
    Ref<CanvasGroup> _group = Field("group", &_group);
    Ref<SceneObject> _lit = Field("lit", &_lit);
    Ref<Image> _base = Field("base", &_base);
    Ref<Image> _drawing = Field("drawing", &_drawing);
    Ref<SceneObject> _planks = Field("planks", &_planks);
    Ref<SceneObject> _fog = Field("fog", &_fog);
    Ref<Image> _hidden = Field("hidden", &_hidden);  // seen through the fog
    Ref<ClipPlayer> _clips = Field("clips", &_clips);
    Ref<ClipPlayer> _fogClips = Field("fogClips", &_fogClips);
    Ref<ClipPlayer> _lightClips = Field("lightClips", &_lightClips);
    Tile _tile;
    bool _isInteractable = false, _isWithinReach = false, _isEnlightened = false, _categoryOnFog = false;
};

}  // namespace Vandrel::Hex
