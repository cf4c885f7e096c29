#include "roulette/spinable.h"

#include "engine/application.h"
#include "foundation/easings.h"
#include "foundation/impatience.h"
#include "foundation/tween.h"

namespace Vandrel::Ui::Roulette {
namespace {

constexpr float Sensibility = 2;  // degrees that the last step of a swipe must have
constexpr float Pi = 3.14159265f;
constexpr float SwayDuration = 4;

}  // namespace

float Spinable::Angle() { return _angle - 360 * std::floor(_angle / 360); }

void Spinable::SetAngle(float degrees) {
    _angle = degrees;
    Object()->SetRotation(degrees);
}

void Spinable::OnUpdate() {
    if (_swaysFor < 0) return;
    _swaysFor += Application::DeltaTime();
    const float to = _angle + _sway * std::sin(_swaysFor * 2 * Pi / SwayDuration);
    // Large pictures are costly to turn: not for less than a pixel.
    if (std::abs(std::remainder(to - Object()->Rotation(), 360.0f)) >= 0.1f) Object()->SetRotation(to);
}

// From where it is now.
void Spinable::Steady() {
    if (std::exchange(_swaysFor, -1.0f) >= 0) _angle = Object()->Rotation();
}

void Spinable::OnLateUpdate() {
    const int now = WheelAngles::SlotAt(Angle(), _slots), before = std::exchange(_slot, now);
    if (before < 0 || now == before) return;
    const int distance = std::abs(now - before);
    _ticks.OnNext(before < now ? distance == 1 : distance > 1);  // over the last slot the numbers begin anew
}

Observable<float> Spinable::TurnTo(float landingAngle, TimeSpan duration) {
    return Observable<float>::Defer([this, landingAngle, duration] {
               Steady();
               const float start = Angle();
               return EndedByPress(RxTween::Make(0, 1, float(duration.TotalSeconds()), Easings::CubicOut), 1)
                   .Do([this, start, landingAngle](float t) { SetAngle(start + (landingAngle - start) * t); });
           })
        .BoundTo(*this);
}

float Spinable::AngleOf(const Pointer& at) const {
    const Vec2 from = at.position - Object()->WorldPosition();
    return std::atan2(from.y, from.x) * 180 / Pi;
}

void Spinable::DragStarted(const Pointer& at) {
    Steady();
    _previousDegrees = AngleOf(at);
    _lastStep = 0;
}

void Spinable::Dragged(const Pointer& at) {
    if (!Rotable()) return;
    const float angle = AngleOf(at);
    _lastStep = std::remainder(angle - std::exchange(_previousDegrees, angle), 360.0f);
    SetAngle(Angle() + _lastStep);
}

void Spinable::DragEnded(const Pointer&) {
    if (!Rotable() || std::abs(_lastStep) <= Sensibility) return;
    _swipes.OnNext(_lastStep > 0 ? SpinDirection::Anticlockwise : SpinDirection::Clockwise);
}

void Portholes::Place() {
    const float angle = _wheel->Rotation();
    if (std::exchange(_placedFor, angle) == angle) return;
    for (std::size_t i = 0; i < _ports.size(); ++i) {
        const float clockwise = (WheelAngles::MiddleOf(int(i), int(_ports.size())) - angle) * Pi / 180;
        _ports[i]->SetAnchoredPosition(Vec2{std::sin(clockwise), std::cos(clockwise)} * _radius);
    }
}

void RouletteTicker::Tick(bool left) {
    if (!std::exchange(_resting, false)) return;
    _kick.Clear();
    RxTween::Make(left ? _tickAngle : -_tickAngle, 0, _tickDuration, Easings::QuintOut).Subscribe(_kick, [this](float angle) {
        Object()->SetRotation(angle);
    });
    Timer(TimeSpan::FromMilliseconds(100)).Subscribe(this, [this] { _resting = true; });
}

void RouletteTicker::OnDisabled() {
    _kick.Clear();
    _resting = true;
    Object()->SetRotation(0);
}

}  // namespace Vandrel::Ui::Roulette
