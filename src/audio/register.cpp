#include "audio/register.h"

#include "controller.h"
#include "engine/scene.h"
#include "screen_music.h"
#include "sound_manager.h"

namespace Vandrel {

void RegisterAudio() {
    using namespace Audio;
    Classes::DataAsset<ScriptableAudioSettings>("ScriptableAudioSettings");
    Classes::DataAsset<SoundDatabase>("SoundDatabase");
    Classes::Component<AudioButton>("AudioButton");
    Classes::Component<AudioToggle>("AudioToggle");
    Classes::Component<AudioAnimatorTrigger>("AudioAnimatorTrigger");
    Classes::Component<ScreenMusic>("ScreenMusic");
}

}  // namespace Vandrel
