#include "screen_music.h"

#include "streams/observable.h"

namespace Vandrel::Audio {

// A step later, since screens that are made in advance are hidden again at once.
void ScreenMusic::OnEnabled() {
    Observable<Unit>::Return({}).ObserveOnMainThread().Subscribe(_coming, [this] {
        _plays = true;
        _audio->PauseMusic();
        _music = _audio->PlayMusicSound(AudioClipProvider::GetMusicClip(_clip));
    });
}

void ScreenMusic::OnDisabled() {
    _coming.Clear();
    if (!std::exchange(_plays, false)) return;
    if (_music) _music->Stop();
    _audio->ResumeMusic();
}

}  // namespace Vandrel::Audio
