#pragma once

#include "engine/animator.h"
#include "engine/object.h"
#include "users/avatar.h"

namespace Vandrel::Board {

// The player's picture at the screen's edge, with an arrow that points to the pawn beyond it.
class OffscreenIndicatorView final : public Component {
public:
    void SetUserId(const std::string& userId) { _avatar->Load(userId); }
    // At that place of the upper or lower edge, drawn in by half its height.
    void Show(Vec2 worldPosition, bool isAtBottom);
    void Hide();
    // As the pawn and the window are now: shows it at the edge behind which the pawn is, or hides it. Whether it shows.
    bool Follow(const Ref<SceneObject>& pawn, const Ref<SceneObject>& window);
    float GetWidth() const;  // world units
    void Translate(float offset);

private:
    void SetPositionInternal(Vec2 worldPosition);

    Ref<SceneObject> _arrowContainer = Field("arrowContainer", &_arrowContainer);
    Ref<SceneObject> _target = Field("target", &_target);
    float _angleOffset = Field("angleOffset", &_angleOffset, 90.0f);
    Ref<Users::IAvatarWidget> _avatar = Field("avatar", &_avatar);
    Ref<Animator> _animator = Field("animator", &_animator);
};

// Marks the tile that the pawn is going to. Turns take the mark away; none of them sets it yet.
class WaypointEffect final : public Component {
public:
    Observable<Unit> Activate(Vec2 worldPosition);
    Observable<Unit> Deactivate();

private:
    Ref<Animator> _animator = Field("animator", &_animator);
    AwaitedStates _awaited{this, &_animator, {"WaypointEffectTileIn", "WaypointEffectTileOut"}};
};

// Drifts to the left over its parent and comes back at the right.
class CloudMovable final : public Component {
public:
    void OnCreated() override;
    void OnUpdate() override;

private:
    float _minSpeed = Field("minSpeed", &_minSpeed, 1.0f);  // stage units a second
    float _maxSpeed = Field("maxSpeed", &_maxSpeed, 5.0f);
    float _speed = 0;
};

}  // namespace Vandrel::Board
