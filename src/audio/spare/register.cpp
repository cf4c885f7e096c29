/*
 * Ties the spare components and data assets to the names by which text assets call them, such as
 * the ScriptableAudioSettings that opens a controller's asset.
 */
#include "spare/register.h"

#include "engine/scene.h"
#include "spare/controller.h"
#include "spare/sound_manager.h"

namespace Vandrel::Audio {

void RegisterSpare() {
    Classes::Component<AudioAnimatorTrigger>("AudioAnimatorTrigger");
    Classes::Component<AudioButton>("AudioButton");
    Classes::Component<AudioToggle>("AudioToggle");
    Classes::DataAsset<ScriptableAudioSettings>("ScriptableAudioSettings");
    Classes::DataAsset<SoundDatabase>("SoundDatabase");
}

}  // namespace Vandrel::Audio
