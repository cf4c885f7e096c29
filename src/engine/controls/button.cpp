#include "engine/button.h"

#include "controls/hands.h"
#include "engine/animator.h"
#include "engine/graphics.h"
#include "engine/object.h"
#include "streams/subject.h"

namespace Vandrel {

struct Button::State {
    Subject<Unit> clicked;
    Ref<Image> face;
    Sprite normal, pressed, disabled;
    Ref<Animator> animator;
    Ref<SceneObject> content;
    float sink = 0;
    std::string sound;
    bool interactable = true, dims = true;
    bool down = false, over = false;
    bool sunk = false, dimmed = false;
};

namespace {
Subject<Ref<Button>>& Clicks() {
    static Subject<Ref<Button>>* all = new Subject<Ref<Button>>;
    return *all;
}
}  // namespace

Button::Button() : _state(new State) {
    State& s = *_state;
    s.face = Field("face", &s.face, Ref<Image>());
    s.pressed = Field("pressed", &s.pressed, Sprite());
    s.disabled = Field("disabled", &s.disabled, Sprite());
    s.animator = Field("animator", &s.animator, Ref<Animator>());
    s.content = Field("content", &s.content, Ref<SceneObject>());
    s.sink = Field("sink", &s.sink, 10.0f);
    s.sound = Field("sound", &s.sound, "");
    s.interactable = Field("interactable", &s.interactable, true);
    s.dims = Field("dims", &s.dims, true);
}
Button::~Button() = default;

Observable<Unit> Button::Clicked() const { return _state->clicked; }
Observable<Ref<Button>> Button::AnyClicked() { return Clicks(); }
const std::string& Button::Sound() const { return _state->sound; }
void Button::SetSound(const std::string& sound) { _state->sound = sound; }
bool Button::Interactable() const { return _state->interactable; }

void Button::SetInteractable(bool on) {
    if (_state->interactable == on) return;
    _state->interactable = on;
    ShowFace();
}

void Button::Click() {
    if (ActiveAndEnabled() && _state->interactable && AdmitsInput(*Object())) PointerClicked({});
}

void Button::OnCreated() {
    if (!_state->face) _state->face = Object()->Get<Image>();
    if (_state->face) _state->normal = _state->face->Picture();
}
void Button::OnEnabled() { ShowFace(); }
void Button::OnDisabled() {
    _state->down = false;
    PointerOver(false);
    ShowFace();
}

bool Button::ReactsToTaps() const { return _state->interactable; }

void Button::PointerOver(bool on) {
    if (std::exchange(_state->over, on) != on && _state->face) _state->face->SetFlash(on ? 0.14f : 0);
}
void Button::PointerDown(const Pointer&) {
    _state->down = true;
    ShowFace();
}
void Button::PointerUp(const Pointer&) {
    _state->down = false;
    ShowFace();
}
void Button::PointerClicked(const Pointer&) {
    if (!_state->interactable) return;
    Ref<Button> self(this);
    Clicks().OnNext(self);
    if (self) _state->clicked.OnNext({});
}

void Button::ShowFace() {
    State& s = *_state;
    const bool pressed = s.down && s.interactable;
    if (s.face && (s.pressed || s.disabled)) {
        // Whoever gave the face another picture meanwhile meant it as the new normal one.
        const Sprite now = s.face->Picture();
        if (now != s.pressed && now != s.disabled) s.normal = now;
        const Sprite& wanted = !s.interactable && s.disabled ? s.disabled : pressed && s.pressed ? s.pressed : s.normal;
        if (now != wanted) s.face->SetPicture(wanted);
    }
    if (s.dims && s.dimmed == s.interactable) {
        s.dimmed = !s.interactable;
        for (const Ref<Graphic>& graphic : (s.content ? s.content : Object())->AllInChildren<Graphic>(true))
            if (!(s.disabled && graphic == s.face)) graphic->SetDimmed(s.dimmed);
    }
    if (s.content && s.sunk != pressed) {
        s.sunk = pressed;
        s.content->SetAnchoredPosition(s.content->AnchoredPosition() + Vec2{0, pressed ? -s.sink : s.sink});
    }
    if (s.animator) {
        const char* state = !s.interactable ? "Disabled" : pressed ? "Pressed" : "Normal";
        if (s.animator->HasState(state) && !s.animator->Is(state)) s.animator->Play(state);
    }
}

}  // namespace Vandrel
