#include "level_popups/streak_row.h"

#include "streams/scheduler.h"

namespace Vandrel::Ui {
namespace {
constexpr double apart = 0.15;
}

void StreaksContainerView::Show(int count) {
    Object()->SetActive(count > 0);
    for (int i = 0; i < static_cast<int>(_streakLevels.size()); ++i) {
        const Ref<Animator> mark = _streakLevels[i];
        mark->Object()->SetActive(false);  // from its first state again
        mark->Object()->SetActive(i < count);
        if (i < count)
            Timer(TimeSpan::FromSeconds(apart * (i + 1))).Subscribe(mark, [mark, last = i + 1 == count] {
                if (mark->ActiveAndEnabled()) mark->SetTrigger(last ? "initLast" : "init");
            });
    }
}

void StreaksContainerView::ShowGoalLevelTill(int level) { Show(level); }

Observable<Unit> StreaksContainerView::UnlockLevelsTill(int unlockLevel, int maxLevel) {
    Show(unlockLevel > 0 ? maxLevel : 0);
    const int reached = std::min({unlockLevel, maxLevel, static_cast<int>(_streakLevels.size())});
    for (int i = 0; i < reached; ++i) _streakLevels[i]->SetTrigger(i + 1 == reached ? "win" : "complete");
    return Observable<Unit>::Return({});
}

}  // namespace Vandrel::Ui
