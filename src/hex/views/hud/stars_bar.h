#pragma once

#include "engine/animator.h"
#include "engine/graphics.h"
#include "engine/variants.h"
#include "logic/state/level_in_play.h"
#include "streams/broker.h"

namespace Vandrel::Hex {

// The stars of the level, taken and missing.
class StarsProgressBarView final : public Component {
public:
    void Show(int stars);  // a new one lands with a motion, if the player looks on

private:
    std::vector<Ref<Variants>> _stars = Field("stars", &_stars);
    std::vector<Ref<Animator>> _animators = Field("animators", &_animators);
    int _shown = 0;
};

class StarProgressBarPresenter {
public:
    StarProgressBarPresenter(Ref<StarsProgressBarView> view, std::shared_ptr<LevelInPlay> level, MessageBroker eventBus);

private:
    Lifetime _life;
};

}  // namespace Vandrel::Hex
