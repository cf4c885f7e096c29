#include "views/popups/goals.h"

#include "engine/template.h"
#include "views/hud/tasks.h"

namespace Vandrel::Hex {

Observable<bool> ShowGoalPopup::NavigateToGoalStarsPopup(int levelId, bool canClosePopup) {
    return _stars->GetStarsFor(levelId).Take(1).SelectMany(
        [navigator = _navigator, levelId, canClosePopup](int stars) { return navigator->NavigateToGoalPopUp(stars, levelId, canClosePopup); });
}

void ShowGoalPopup::ShowTasks(int levelId, const Ref<SceneObject>& place) {
    std::vector<HexChainedTaskProgress> tasks;
    for (const TaskDTO& task : _levels->Get(levelId).Target.ValueOr({}).tasks) tasks.push_back({0, task.amount, task.type});
    place->DestroyChildren();
    InstantiateAs<UnityHexHudTargetView>(Template<"Hex/Tasks">, place)->UpdateTarget(tasks);
}

}  // namespace Vandrel::Hex
