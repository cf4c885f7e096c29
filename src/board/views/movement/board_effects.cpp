/*
 * Drives three animated decorations of the board. Follow decides from the pawn's and the window's
 * present corners whether the indicator shows, and each call of Show or Translate goes through one
 * setter, so the arrow is turned again whenever the picture moves. The waypoint does its work on
 * subscription and reports back when its animation has played. Clouds need no calls from outside:
 * they move themselves at each update.
 */
#include "views/movement/board_effects.h"

#include "engine/application.h"
#include "views/movement/board_scroll.h"

namespace Vandrel::Board {

void OffscreenIndicatorView::Show(Vec2 worldPosition, bool isAtBottom) {
    const std::array<Vec2, 4> corners = Object()->WorldCorners();
    const float half = (corners[1].y - corners[0].y) / 2;
    SetPositionInternal({worldPosition.x, worldPosition.y + (isAtBottom ? half : -half)});
    Object()->SetActive(true);
    _animator->SetBool("show", true);
}

void OffscreenIndicatorView::Hide() {
    // The object stays active, so the animator can still play the way out; an inactive one is left
    // alone.
    if (Object()->ActiveInScene()) _animator->SetBool("show", false);
}

bool OffscreenIndicatorView::Follow(const Ref<SceneObject>& pawn, const Ref<SceneObject>& window) {
    if (IsPartiallyInsideFrom(pawn, window)) return Hide(), false;
    const Vec2 at = GetWidgetWorldPoint(pawn);
    const std::array<Vec2, 4> corners = window->WorldCorners();
    // A window centred at y = 0 and a pawn at y = -8 give the lower edge, corners[0]; otherwise
    // corners[2] lies on the upper one.
    const bool isAtBottom = GetWidgetWorldPoint(window).y > at.y;
    Show({at.x, isAtBottom ? corners[0].y : corners[2].y}, isAtBottom);
    return true;
}

float OffscreenIndicatorView::GetWidth() const {
    const std::array<Vec2, 4> corners = Object()->WorldCorners();
    return corners[2].x - corners[0].x;
}

void OffscreenIndicatorView::Translate(float offset) { SetPositionInternal(Object()->WorldPosition() + Vec2{offset, 0}); }

void OffscreenIndicatorView::SetPositionInternal(Vec2 worldPosition) {
    Object()->SetWorldPosition(worldPosition);
    const Vec2 way = _target->WorldPosition() - worldPosition;
    // With the default offset of 90, a target straight below (atan2 gives -90 degrees) leaves the
    // arrow at rotation 0.
    _arrowContainer->SetRotation(_angleOffset + std::atan2(way.y, way.x) * 180 / float(M_PI));
}

Observable<Unit> WaypointEffect::Activate(Vec2 worldPosition) {
    return Observable<Unit>::Defer([self = Ref<WaypointEffect>(this), worldPosition] {
        self->Object()->SetWorldPosition(worldPosition);
        self->Object()->SetActive(true);
        return self->_animator->WaitPlayed("WaypointEffectTileIn");
    });
}

Observable<Unit> WaypointEffect::Deactivate() {
    return Observable<Unit>::Defer([self = Ref<WaypointEffect>(this)] {
        // A mark that isn't showing reports at once, so whoever waits for it isn't held up by an
        // animation that won't play.
        if (!self || !self->Object()->ActiveInScene()) return Observable<Unit>::Return({});
        self->_animator->SetTrigger("arrived");
        return self->_animator->WaitPlayed("WaypointEffectTileOut").Do([self] { self->Object()->SetActive(false); });
    });
}

void CloudMovable::OnCreated() { _speed = Random::Real(_minSpeed, _maxSpeed); }

void CloudMovable::OnUpdate() {
    const Ref<SceneObject> parent = Object()->Parent();
    const float width = Object()->Size().x, left = -parent->Size().x * parent->Pivot().x;
    Vec2 at = Object()->LocalPosition();
    at.x -= _speed * Application::DeltaTime();
    // Wraps once the cloud is wholly outside: with a parent 1000 wide, pivot 0.5 and a cloud 200
    // wide, left is -500, and passing -600 puts it at 600 with a new speed.
    if (left > at.x + width / 2) {
        at.x = left + parent->Size().x + width / 2;
        _speed = Random::Real(_minSpeed, _maxSpeed);
    }
    Object()->SetLocalPosition(at);
}

}  // namespace Vandrel::Board
