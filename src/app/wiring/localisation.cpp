#include "wiring.h"

#include "backend/accessors.h"
#include "backend/game_settings.h"
#include "foundation/wiring.h"
#include "localisation_audio_ui/audio_context.h"
#include "localisation_audio_ui/classes.h"
#include "localisation_audio_ui/translator_service.h"

namespace Vandrel {
namespace {

const Wiring localisation("localisation", [] {
    RegisterLocalisationAndAudio();
    Singleton<Audio::AudioContext>(ServiceProvider::AudioContext, [] { return std::make_shared<Audio::AudioContext>(); });
    Audio::PlayClickSounds();
    Singleton<Translation::PlatformTranslatorService>(ServiceProvider::TranslatorService, [] {
        return std::make_shared<Translation::PlatformTranslatorService>(EventsProvider::NotifyEvent(), ServiceProvider::GameSettings());
    });
});

}  // namespace
}  // namespace Vandrel
