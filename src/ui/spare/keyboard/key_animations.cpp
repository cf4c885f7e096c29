/*
 * Drives the animators of keys, either by following the keyboard's press and release events or on
 * request by key code. The requests return streams that do nothing until subscribed to; then they
 * set the parameter, wait for the animator and hand back the key.
 */
#include "ui/spare/key_animations.h"

namespace Vandrel::Keyboards {

namespace {
Observable<Ref<Key>> Animated(const Ref<Key>& key, std::function<void(Animator&)> move) {
    // A missing key or animator arrives as an error in the stream, not as an exception at the
    // call.
    if (!key || !key->Animator()) return Observable<Ref<Key>>::Throw(std::invalid_argument("no such key to animate"));
    // The key is looked up at the call, but the animator moves at subscription, and again for each
    // further one.
    return Observable<Ref<Key>>::Defer([key, move = std::move(move)] {
        move(*key->Animator());
        return key->Animator()->WaitCurrent().Select([key] { return key; });
    });
}
}  // namespace

void EmbeddedInGameKeyHighlighter::OnEnabled() {
    const auto light = [this](bool on) {
        return [this, on](const KeyboardInputEvent& event) {
            if (const Ref<Animator> animator = event.Key->Animator()) animator->SetBool(_animatorParameterName, on);
        };
    };
    _keyboard->OnPressed().Subscribe(_highlighting, light(true));
    _keyboard->OnReleased().Subscribe(_highlighting, light(false));
}

Observable<Ref<Key>> EmbeddedInGameKeyAnimationBool::Set(int code, bool value) {
    return Animated(_keyboard->GetKey(code), [name = _parameterName, value](Animator& animator) { animator.SetBool(name, value); });
}

Observable<Ref<Key>> EmbeddedInGameKeyAnimationBool::Clear() {
    std::vector<Observable<Ref<Key>>> all;
    for (const Ref<Key>& key : _keyboard->GetKeys())
        if (key->Animator()) all.push_back(Animated(key, [name = _parameterName](Animator& animator) { animator.SetBool(name, false); }));
    return Merge(all);
}

Observable<Ref<Key>> EmbeddedInGameKeyAnimationTrigger::Trigger(int code) {
    return Animated(_keyboard->GetKey(code), [name = _triggerName](Animator& animator) { animator.SetTrigger(name); });
}

}  // namespace Vandrel::Keyboards
