#pragma once

#include "engine/animator.h"
#include "engine/object.h"

namespace Vandrel::Ui {

// The right answers that a level asks for, as a row of marks. More than the template has aren't drawn.
class StreaksContainerView : public Component {
public:
    void ShowGoalLevelTill(int level);                                 // what has to be reached: they land one by one
    Observable<Unit> UnlockLevelsTill(int unlockLevel, int maxLevel);  // of those, so many are reached
    void Hide() { Object()->SetActive(false); }

private:
    void Show(int count, const char* lastLands);

    std::vector<Ref<Animator>> _streakLevels = Field("marks", &_streakLevels);
};

}  // namespace Vandrel::Ui
