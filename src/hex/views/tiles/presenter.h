#pragma once

#include "logic/game_config.h"
#include "views/interfaces.h"

namespace Vandrel::Hex {

// Tells the tiles what has become of them.
class TilesPresenter {
public:
    TilesPresenter(Ref<ITilesView> view, std::shared_ptr<ICoreGameplayEventBus> eventBus, std::shared_ptr<HexGameConfig> config);

private:
    void Enlighten(Coordinates at);

    Ref<ITilesView> _view;
    Subscription _hint;  // that is to come
    Lifetime _life;
};

}  // namespace Vandrel::Hex
