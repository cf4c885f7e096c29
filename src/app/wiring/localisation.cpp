#include "wiring.h"

#include "audio/audio_context.h"
#include "audio/register.h"
#include "backend/accessors.h"
#include "backend/game_settings.h"
#include "foundation/wiring.h"
#include "texts/register.h"
#include "texts/translator_service.h"

namespace Vandrel {
namespace {

const Wiring localisation("localisation", [] {
    RegisterTexts();
    RegisterAudio();
    Singleton<Audio::AudioContext>(ServiceProvider::AudioContext, [] { return std::make_shared<Audio::AudioContext>(); });
    Audio::PlayClickSounds();
    Singleton<Translation::PlatformTranslatorService>(ServiceProvider::TranslatorService, [] {
        return std::make_shared<Translation::PlatformTranslatorService>(EventsProvider::NotifyEvent(), ServiceProvider::GameSettings());
    });
});

}  // namespace
}  // namespace Vandrel
