#pragma once

#include "logic/features/rising_lava.h"
#include "streams/broker.h"
#include "views/lava/lava_view.h"
#include "views/map/grid_view.h"

namespace Vandrel::Hex {

// Shows where the lava stands on the map.
class LavaPresenter {
public:
    LavaPresenter(Ref<UnityHexLevelTimerView> view, Ref<UnityHexagonGrid> map, std::shared_ptr<RisingLava> lava, std::shared_ptr<LevelInPlay> level,
                  MessageBroker eventBus);

private:
    void Update();

    Ref<UnityHexLevelTimerView> _view;
    Ref<UnityHexagonGrid> _map;
    std::shared_ptr<RisingLava> _lava;
    std::shared_ptr<LevelInPlay> _level;
    Lifetime _life;
};

}  // namespace Vandrel::Hex
