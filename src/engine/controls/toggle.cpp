#include "engine/toggle.h"

#include "engine/animator.h"
#include "engine/graphics.h"
#include "engine/object.h"
#include "streams/subject.h"

namespace Vandrel {

struct Toggle::State {
    Subject<bool> changed;
    Ref<ToggleGroup> group;
    Ref<SceneObject> mark, offMark;
    Ref<Animator> animator;
    std::string sound;
    bool on = false;
    bool interactable = true;
};

namespace {
Subject<Ref<Toggle>>& Clicks() {
    static Subject<Ref<Toggle>>* all = new Subject<Ref<Toggle>>;
    return *all;
}
}  // namespace

Toggle::Toggle() : _state(new State) {
    State& s = *_state;
    s.on = Field("on", &s.on, false);
    s.group = Field("group", &s.group, Ref<ToggleGroup>());
    s.mark = Field("mark", &s.mark, Ref<SceneObject>());
    s.offMark = Field("offMark", &s.offMark, Ref<SceneObject>());
    s.animator = Field("animator", &s.animator, Ref<Animator>());
    s.interactable = Field("interactable", &s.interactable, true);
    s.sound = Field("sound", &s.sound, "");
}
Toggle::~Toggle() = default;

bool Toggle::On() const { return _state->on; }
const std::string& Toggle::Sound() const { return _state->sound; }
Observable<Ref<Toggle>> Toggle::AnyClicked() { return Clicks(); }
Observable<bool> Toggle::Changed() const { return _state->changed; }
Observable<bool> Toggle::Value() const {
    Ref<const Toggle> self(this, PulseMark());
    return Observable<bool>::Defer([self] { return self->Changed().StartWith(self->On()); });
}
bool Toggle::Interactable() const { return _state->interactable; }
void Toggle::SetInteractable(bool on) {
    if (_state->interactable == on) return;
    _state->interactable = on;
    for (const Ref<Graphic>& graphic : Object()->AllInChildren<Graphic>(true)) graphic->SetDimmed(!on);
}

void Toggle::Set(bool on) {
    if (_state->on == on) return;
    Ref<Toggle> self(this);
    SetQuietly(on);
    if (on && _state->group) _state->group->SwitchOffOthers(self);
    // A handler of another toggle of the group may have switched this one back, or destroyed it.
    if (self && _state->on == on) _state->changed.OnNext(on);
}

void Toggle::SetQuietly(bool on) {
    _state->on = on;
    ShowMark();
}

void Toggle::SetGroup(const Ref<ToggleGroup>& group) {
    if (_state->group == group) return;
    if (_state->group) _state->group->Leave(Ref<Toggle>(this));
    _state->group = group;
    if (group) group->Join(Ref<Toggle>(this));
}

void Toggle::OnCreated() {
    if (_state->group) _state->group->Join(Ref<Toggle>(this));
}
void Toggle::OnEnabled() { ShowMark(); }
bool Toggle::ReactsToTaps() const { return _state->interactable; }

void Toggle::PointerClicked(const Pointer&) {
    if (!_state->interactable) return;
    Ref<Toggle> self(this);
    Clicks().OnNext(self);
    if (!self) return;
    if (_state->on && _state->group && !_state->group->MayBeOff()) return;
    Set(!_state->on);
}

void Toggle::ShowMark() {
    if (_state->mark) _state->mark->SetActive(_state->on);
    if (_state->offMark) _state->offMark->SetActive(!_state->on);
    if (_state->animator) _state->animator->SetBool("selected", _state->on);
}

ToggleGroup::ToggleGroup() { _mayBeOff = Field("mayBeOff", &_mayBeOff, false); }

void ToggleGroup::Join(const Ref<Toggle>& toggle) {
    _members.push_back(toggle);
    if (toggle->On()) SwitchOffOthers(toggle);
}

void ToggleGroup::Leave(const Ref<Toggle>& toggle) {
    std::erase_if(_members, [&](const Ref<Toggle>& one) { return !one || one == toggle; });
}

void ToggleGroup::SwitchOffOthers(const Ref<Toggle>& but) {
    const std::vector<Ref<Toggle>> members = _members;
    for (const Ref<Toggle>& one : members)
        if (one && !(one == but)) one->Set(false);
}

}  // namespace Vandrel
