#pragma once

#include "engine/control.h"
#include "streams/subject.h"
#include "ui/roulette_widget.h"

namespace Vandrel::Ui::Roulette {

// Until it is turned it sways a little, like a ship's wheel.
class Spinable final : public Control, public ISpinable {
public:
    void OnCreated() override { _angle = Object()->Rotation(); }
    void OnEnabled() override { _swaysFor = 0; }
    void OnUpdate() override;
    void OnLateUpdate() override;
    int Slots() override { return _slots; }
    float Angle() override;
    void SetAngle(float degrees) override;
    void SetRotable(std::function<bool()> rotable) override { _rotable = std::move(rotable); }
    Observable<SpinDirection> OnSwipe() override { return _swipes; }
    Observable<bool> Ticks() override { return _ticks; }
    Observable<float> TurnTo(float landingAngle, TimeSpan duration) override;

private:
    bool TakesPress() const override { return false; }
    bool WantsDrag(Vec2) const override { return Rotable(); }
    void DragStarted(const Pointer& at) override;
    void Dragged(const Pointer& at) override;
    void DragEnded(const Pointer& at) override;
    bool Rotable() const { return !_rotable || _rotable(); }
    float AngleOf(const Pointer& at) const;
    void Steady();

    int _slots = Field("slots", &_slots, 7);
    float _sway = Field("sway", &_sway, 2.0f);
    float _angle = 0;     // less what it sways
    float _swaysFor = 0;  // seconds; below 0: it was turned
    std::function<bool()> _rotable;
    Subject<SpinDirection> _swipes;
    Subject<bool> _ticks;
    int _slot = -1;              // under the pointer
    float _previousDegrees = 0;  // of the finger around the middle
    float _lastStep = 0;
};

// Keeps the pictures on a wheel upright, wherever it has turned: each stands on a circle, at the middle of its slot.
class Portholes final : public Component {
public:
    void OnEnabled() override { Place(); }
    void OnLateUpdate() override { Place(); }

private:
    void Place();
    Ref<SceneObject> _wheel = Field("wheel", &_wheel);
    std::vector<Ref<SceneObject>> _ports = Field("ports", &_ports);
    float _radius = Field("radius", &_radius, 372.0f);
    float _placedFor = -1;
};

class RouletteTicker final : public Component, public INeedle {
public:
    void Tick(bool left) override;
    void OnDisabled() override;

private:
    float _tickDuration = Field("tickDuration", &_tickDuration, 0.25f);
    float _tickAngle = Field("tickAngle", &_tickAngle, 14.0f);
    Disposer _kick;
    bool _resting = true;  // for a tenth of a second after a kick it takes no other
};

}  // namespace Vandrel::Ui::Roulette
