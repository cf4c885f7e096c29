#pragma once

#include "engine/component.h"
#include "ui/roulette_widget.h"

namespace Vandrel::Audio {
class IAudioContext;
}

namespace Vandrel::Modes::Roulettes {

class IWebRequestService;

// For whoever draws a skin: fetches it as the game does, and the space key spins it to a slot (Demo/Wheel).
class TestLoadRoulette final : public Component {
public:
    void Provide(std::shared_ptr<IWebRequestService> skins, std::shared_ptr<Audio::IAudioContext> audio);
    void OnStarted() override;

private:
    void Spin();
    Ref<SceneObject> _canvas = Field("canvas", &_canvas);
    std::string _roulette = Field("roulette", &_roulette);
    int _index = Field("index", &_index, 0);
    std::shared_ptr<IWebRequestService> _skins;
    std::shared_ptr<Audio::IAudioContext> _audio;
    Ref<Ui::Roulette::RouletteWidget> _widget;
};

}  // namespace Vandrel::Modes::Roulettes
