#include "level_popups/streak_row.h"

#include "streams/scheduler.h"

namespace Vandrel::Ui {
namespace {
constexpr double apart = 0.15;
constexpr int WithRoom = 5;  // more marks are drawn smaller
}  // namespace

// One after the other; lastLands: the last one's trigger.
void StreaksContainerView::Show(int count, const char* lastLands) {
    Object()->SetActive(count > 0);
    const float scale = float(WithRoom) / float(std::clamp(count, WithRoom, int(_streakLevels.size())));
    Object()->SetScale({scale, scale});
    for (int i = 0; i < static_cast<int>(_streakLevels.size()); ++i) {
        const Ref<Animator> mark = _streakLevels[i];
        mark->Object()->SetActive(false);  // from its first state again
        mark->Object()->SetActive(i < count);
        if (i < count)
            Timer(TimeSpan::FromSeconds(apart * (i + 1))).Subscribe(mark, [mark, lands = i + 1 == count ? lastLands : "init"] {
                if (mark->ActiveAndEnabled()) mark->SetTrigger(lands);
            });
    }
}

void StreaksContainerView::ShowGoalLevelTill(int level) { Show(level, "initLast"); }

Observable<Unit> StreaksContainerView::UnlockLevelsTill(int unlockLevel, int maxLevel) {
    Show(unlockLevel > 0 ? maxLevel : 0, "init");
    const int reached = std::min({unlockLevel, maxLevel, static_cast<int>(_streakLevels.size())});
    for (int i = 0; i < reached; ++i) _streakLevels[i]->SetTrigger(i + 1 == reached ? "win" : "complete");
    return Observable<Unit>::Return({});
}

}  // namespace Vandrel::Ui
