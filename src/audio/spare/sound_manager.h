#pragma once

#include "engine/asset.h"
#include "spare/audio_controllers.h"

namespace Vandrel::Audio {

// A list of effects for each kind of sound.
class SoundDatabase final : public Asset {
public:
    SoundDatabase();
    void OnLoaded() override;
    const std::vector<std::string>& Of(SoundType type) const { return _clips[std::size_t(type)]; }

private:
    std::array<std::vector<std::string>, 7> _clips;
};

}  // namespace Vandrel::Audio
