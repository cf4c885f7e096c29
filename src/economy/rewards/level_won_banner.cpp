#include "rewards/level_won_banner.h"

#include "audio/audio.h"
#include "engine/object.h"
#include "foundation/impatience.h"
#include "streams/time.h"

namespace Vandrel::Economy {

constexpr TimeSpan BarStarts = TimeSpan::FromSeconds(0.1);

Observable<Unit> WinLevelWithNoRewardView::Show() {
    return Observable<Unit>::Defer([banner = _banner, animator = _animator, bar = _bar, sound = _levelWonSound] {
        Audio::PlaySfx(sound);
        banner->SetActive(true);
        Timer(BarStarts).Subscribe(bar, [bar] { bar->ShowLevelWon(); });
        return PlayedOrPressed(animator, "LevelCompletedNoRewards").Do([banner] {
            if (banner) banner->SetActive(false);
        });
    });
}

}  // namespace Vandrel::Economy
