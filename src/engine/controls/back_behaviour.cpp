#include "engine/back_behaviour.h"

#include "controls/hands.h"
#include "engine/button.h"
#include "engine/lets_through.h"
#include "scene/internals.h"

namespace Vandrel {
namespace {

bool IsLetThrough(const SceneObject* object) {
    while (object && !SceneInternals::FirstLive<LetsThrough>(*object)) object = SceneInternals::Parent(*object);
    return object;
}

}  // namespace

void BackBehaviour::CloseWhenBackButton(std::function<bool()> onBack) { _onBack = std::move(onBack); }

bool BackBehaviour::Takes() {
    if (_onBack) return std::function<bool()>(_onBack)();  // a copy: it may destroy this
    const Ref<Button> button = Object()->Get<Button>();
    if (!button) return false;
    // A button that takes no clicks just now still keeps the press from what lies beneath.
    button->Click();
    return true;
}

void BackBehaviour::PressFront() {
    std::vector<Ref<BackBehaviour>> handlers;
    for (SceneObject* object : SceneInternals::InDrawingOrder())
        if (BackBehaviour* one = SceneInternals::FirstLive<BackBehaviour>(*object); one && !IsLetThrough(object)) handlers.emplace_back(one);
    std::reverse(handlers.begin(), handlers.end());
    for (const Ref<BackBehaviour>& one : handlers) {
        if (!one || !one->ActiveAndEnabled()) continue;
        bool taken = true;  // also by a handler that throws: the next one was not meant
        SceneInternals::Guarded(&*one->Object(), "back key", [&] { taken = one->Takes(); });
        if (taken) return;
    }
}

}  // namespace Vandrel
