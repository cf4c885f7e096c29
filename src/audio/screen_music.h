#pragma once

#include "audio/audio.h"
#include "streams/lifetime.h"

namespace Vandrel::Audio {

// On a screen with music of its own: it plays in place of what played, which goes on when the screen has gone.
class ScreenMusic final : public Component {
public:
    void OnEnabled() override;
    void OnDisabled() override;

private:
    std::string _clip = Field("clip", &_clip);  // under Audio/Music
    std::shared_ptr<IAudioContext> _audio;      // while it plays
    SoundChannelPtr _music;
    Disposer _coming;
};

}  // namespace Vandrel::Audio
