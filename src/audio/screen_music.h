#pragma once

#include "audio/audio.h"
#include "streams/lifetime.h"

namespace Vandrel::Audio {

// On a screen with music of its own: it plays in place of what played, which goes on when the screen has gone.
class ScreenMusic final : public Component {
public:
    void Provide(std::shared_ptr<IAudioContext> audio) { _audio = std::move(audio); }
    void OnEnabled() override;
    void OnDisabled() override;

private:
    std::string _clip = Field("clip", &_clip);  // under Audio/Music
    std::shared_ptr<IAudioContext> _audio;
    SoundChannelPtr _music;
    bool _plays = false;
    Disposer _coming;
};

}  // namespace Vandrel::Audio
