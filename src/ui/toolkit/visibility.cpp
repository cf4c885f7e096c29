#include "toolkit/visibility.h"

#include "engine/application.h"
#include "engine/object.h"

namespace Vandrel::Ui {
namespace {

Area AreaOf(const Ref<SceneObject>& object) {
    const std::array<Vec2, 4> corners = object->WorldCorners();
    Vec2 min = corners[0], max = corners[0];
    for (const Vec2 corner : corners) {
        min = {std::min(min.x, corner.x), std::min(min.y, corner.y)};
        max = {std::max(max.x, corner.x), std::max(max.y, corner.y)};
    }
    return {min, max - min};
}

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
    const bool visible = Touch(AreaOf(_transform), AreaOf(screen));
    for (const Ref<SceneObject>& target : _targets)
        if (target) target->SetActive(visible);
}

}  // namespace Vandrel::Ui
