#pragma once

#include "engine/component.h"
#include "ui/roulette_widget.h"

namespace Vandrel::Modes::Roulettes {

// For whoever draws a skin: fetches it as the game does, and the space key spins it to a slot (Demo/Wheel).
class TestLoadRoulette final : public Component {
public:
    void OnStarted() override;

private:
    void Spin();
    Ref<SceneObject> _canvas = Field("canvas", &_canvas);
    std::string _roulette = Field("roulette", &_roulette);
    int _index = Field("index", &_index, 0);
    Ref<Ui::Roulette::RouletteWidget> _widget;
};

}  // namespace Vandrel::Modes::Roulettes
