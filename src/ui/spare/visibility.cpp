#include "spare/visibility.h"

#include "engine/application.h"
#include "engine/object.h"
#include "foundation/scene_extensions.h"

namespace Vandrel::Ui {
namespace {

bool Touch(const Area& a, const Area& b) { return a.min.x < b.Max().x && b.min.x < a.Max().x && a.min.y < b.Max().y && b.min.y < a.Max().y; }

}  // namespace

void RandomAnimationLoopPlayer::SetTriggerStateAfterRandomTime(bool state) {
    const std::vector<int>& bounds = state ? _secondsToPlay : _secondsToPlayReturn;
    const int seconds = bounds.front() < bounds.back() ? Random::Between(bounds.front(), bounds.back()) : bounds.front();
    _waiting.Clear();
    Timer(TimeSpan::FromSeconds(std::max(1, seconds))).Subscribe(_waiting, [this, state] {
        animator->SetBool(triggerName, state);
        SetTriggerStateAfterRandomTime(!state);
    });
}

void DisableGameObjectOnHidden::OnUpdate() {
    Ref<SceneObject> screen = _transform;
    while (const Ref<SceneObject> parent = screen->Parent()) screen = parent;
    const bool visible = Touch(WorldArea(_transform), WorldArea(screen));
    for (const Ref<SceneObject>& target : _targets)
        if (target) target->SetActive(visible);
}

}  // namespace Vandrel::Ui
