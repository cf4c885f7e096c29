/*
 * Keeps a number within a range and shows it as a filled bar and a handle. Clicks and sideways
 * drags go through Follow, which turns the pointer's place on the track into a value; SetValue
 * limits it, shows it and tells the listeners.
 */
#include "engine/slider.h"

#include "engine/graphics.h"
#include "engine/object.h"
#include "streams/subject.h"

namespace Vandrel {

struct Slider::State {
    Subject<float> changed;
    Ref<SceneObject> handle;
    Ref<Image> fill;
    float min = 0, max = 1, value = 0;
    bool whole = false, fixed = false;
};

Slider::Slider() : _state(new State) {
    State& s = *_state;
    s.handle = Field("handle", &s.handle, Ref<SceneObject>());
    s.fill = Field("bar", &s.fill, Ref<Image>());
    s.min = Field("min", &s.min, 0.0f);
    s.max = Field("max", &s.max, 1.0f);
    s.value = Field("value", &s.value, 0.0f);
    s.whole = Field("whole", &s.whole, false);
    s.fixed = Field("fixed", &s.fixed, false);
}
Slider::~Slider() = default;

float Slider::Value() const { return _state->value; }
float Slider::Min() const { return _state->min; }
float Slider::Max() const { return _state->max; }
Observable<float> Slider::Changed() const { return _state->changed; }

void Slider::OnCreated() { SetRange(_state->min, _state->max); }

void Slider::SetRange(float min, float max) {
    _state->min = min;
    // A maximum below the minimum is raised to it, so the range may be empty but not reversed.
    _state->max = std::max(min, max);
    SetValue(_state->value);
    // SetValue does nothing for an unchanged value, yet its place may differ: 5 is half of 0 to 10
    // but a quarter of 0 to 20.
    ShowValue();
}

void Slider::SetValue(float value) {
    State& s = *_state;
    if (s.whole) value = std::round(value);
    value = value >= s.min ? std::min(value, s.max) : s.min;  // what is no number too
    // Also ends the circle when a listener sets the same value again.
    if (value == s.value) return;
    s.value = value;
    ShowValue();
    s.changed.OnNext(value);
}

void Slider::ShowValue() {
    State& s = *_state;
    // An empty range shows as 0 rather than dividing by zero.
    const float part = s.max > s.min ? (s.value - s.min) / (s.max - s.min) : 0;
    if (s.fill) s.fill->SetFill(part);
    if (s.handle) {
        s.handle->SetAnchors({part, s.handle->AnchorMin().y}, {part, s.handle->AnchorMax().y});
        s.handle->SetAnchoredPosition({0, s.handle->AnchoredPosition().y});
    }
}

bool Slider::TakesPress() const { return !_state->fixed; }
// Vertical drags are left to a list around the slider.
bool Slider::WantsDrag(Vec2 direction) const { return !_state->fixed && std::abs(direction.x) > std::abs(direction.y); }
void Slider::PointerClicked(const Pointer& at) { Follow(at); }
void Slider::Dragged(const Pointer& at) { Follow(at); }

void Slider::Follow(const Pointer& at) {
    if (_state->fixed) return;
    // Along what the handle runs on.
    const Ref<SceneObject> track = _state->handle ? _state->handle->Parent() : Object();
    const float wide = track->Size().x;
    if (wide <= 0) return;
    // Local x counts from the pivot: at 50 on a track of 200 with pivot 0.5 the part is 0.75,
    // which gives 7.5 in a range of 0 to 10.
    const float part = track->WorldToLocal(at.position).x / wide + track->Pivot().x;
    SetValue(_state->min + (_state->max - _state->min) * std::clamp(part, 0.0f, 1.0f));
}

}  // namespace Vandrel
