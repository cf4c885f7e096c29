#include "views/popups/goals.h"

#include "engine/template.h"
#include "views/hud/tasks.h"

namespace Vandrel::Hex {

Observable<bool> ShowGoalPopup::NavigateToGoalStarsPopup(int levelId, bool canClosePopup) {
    return _stars->GetStarsFor(levelId).Take(1).SelectMany(
        [navigator = _navigator, levelId, canClosePopup](int stars) { return navigator->NavigateToGoalPopUp(stars, levelId, canClosePopup); });
}

void ShowGoalPopup::ShowTasks(int levelId, const Ref<SceneObject>& place) {
    place->DestroyChildren();
    _load->Do(_level->MapNumber(), levelId).Subscribe(_life, [levels = _levels, levelId, place] {
        if (!place || !levels->Has(levelId)) return;
        std::vector<HexChainedTaskProgress> tasks;
        for (const TaskDTO& task : levels->Get(levelId).Target.ValueOr({}).tasks) tasks.push_back({0, task.amount, task.type});
        if (!tasks.empty()) InstantiateAs<UnityHexHudTargetView>(Template<"Hex/Tasks">, place)->UpdateTarget(tasks);
    });
}

}  // namespace Vandrel::Hex
