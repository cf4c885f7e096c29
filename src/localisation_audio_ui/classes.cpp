#include "localisation_audio_ui/classes.h"

#include "audio/audio_controllers.h"
#include "audio/screen_music.h"
#include "audio/sound_manager.h"
#include "engine/scene.h"
#include "keyboard/displays.h"
#include "localisation_audio_ui/key_animations.h"
#include "localisation_audio_ui/localized_text.h"
#include "localisation_audio_ui/safe_area.h"
#include "localisation_audio_ui/splash.h"
#include "localisation_audio_ui/timer.h"
#include "translation/checks.h"
#include "translation/loader.h"
#include "ui_effects/register.h"

namespace Vandrel {

void RegisterLocalisationAndAudio() {
    using namespace Translation;
    Classes::DataAsset<TranslatorConfig>("TranslatorConfig");
    Classes::Component<LocalizedTextMeshPro>("LocalizedTextMeshPro");
    Classes::Component<LocalizedText>("LocalizedText");
    Classes::Component<ParameterizedLocalizedTextMeshPro>("ParameterizedLocalizedTextMeshPro");
    Classes::Component<ParameterizedLocalizedText>("ParameterizedLocalizedText");
    RegisterTextChecks();

    Classes::DataAsset<Audio::ScriptableAudioSettings>("ScriptableAudioSettings");
    Classes::DataAsset<Audio::SoundDatabase>("SoundDatabase");
    Classes::Component<Audio::AudioButton>("AudioButton");
    Classes::Component<Audio::AudioToggle>("AudioToggle");
    Classes::Component<Audio::AudioAnimatorTrigger>("AudioAnimatorTrigger");
    Classes::Component<Audio::ScreenMusic>("ScreenMusic");

    Classes::Component<Keyboards::Key>("KeyboardKey");
    Classes::Component<Keyboards::KeyMap>("KeyMap");
    Classes::Component<Keyboards::EmbeddedInGameKeyboard>("EmbeddedInGameKeyboard");
    Classes::Component<Keyboards::DisplaySlot>("DisplaySlot");
    Classes::Component<Keyboards::EmbeddedInGameKeyboardTmProDisplay>("EmbeddedInGameKeyboardTmProDisplay");
    Classes::Component<Keyboards::EmbeddedInGameKeyboardTmProDisplayPerLetter>("EmbeddedInGameKeyboardTmProDisplayPerLetter");
    Classes::Component<Keyboards::SelectableKeyboardDisplay>("SelectableKeyboardDisplay");
    Classes::Component<Keyboards::EmbeddedInGameKeyHighlighter>("EmbeddedInGameKeyHighlighter");
    Classes::Component<Keyboards::VandkeyboadTestContext>("VandkeyboadTestContext");
    Classes::Component<Keyboards::EmbeddedInGameKeyAnimationBool>("EmbeddedInGameKeyAnimationBool");
    Classes::Component<Keyboards::EmbeddedInGameKeyAnimationTrigger>("EmbeddedInGameKeyAnimationTrigger");

    UiEffects::RegisterUiEffects();

    Classes::Component<Timing::TimerWidget>("TimerWidget");
    Classes::Component<SafeAreaUtils::SafeAreaFixer>("SafeAreaFixer");
    Classes::Component<SafeAreaUtils::SimulateSafeArea>("SimulateSafeArea");
    Classes::Component<Splash::VandrelSplashComponent>("VandrelSplashComponent");
}

}  // namespace Vandrel
