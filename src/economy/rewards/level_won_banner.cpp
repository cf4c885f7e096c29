#include "rewards/level_won_banner.h"

#include "engine/object.h"
#include "foundation/impatience.h"
#include "localisation_audio_ui/audio.h"

namespace Vandrel::Economy {

Observable<Unit> WinLevelWithNoRewardView::Show() {
    return Observable<Unit>::Defer([banner = _banner, animator = _animator, sound = _levelWonSound] {
        ServiceProvider::AudioContext()->PlayFxSound(Audio::AudioClipProvider::GetFxClip(sound));
        banner->SetActive(true);
        return PlayedOrPressed(animator, "LevelCompletedNoRewards").Do([banner] {
            if (banner) banner->SetActive(false);
        });
    });
}

}  // namespace Vandrel::Economy
