#include "audio/register.h"

#include "engine/scene.h"
#include "screen_music.h"
#include "spare/register.h"

namespace Vandrel {

void RegisterAudio() {
    using namespace Audio;
    Classes::Component<ScreenMusic>("ScreenMusic");
    Classes::Presenter<ScreenMusic>([](const Ref<ScreenMusic>& music) {
        music->Provide(ServiceProvider::AudioContext());
        return nullptr;
    });
    RegisterSpare();
}

}  // namespace Vandrel
