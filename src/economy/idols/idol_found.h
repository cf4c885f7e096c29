#pragma once

#include "idols/idols_service.h"
#include "idols/map_at_rest.h"
#include "idols/metrics.h"
#include "idols/navigator.h"
#include "streams/broker.h"

namespace Vandrel::Idols {

// An idol that was found introduces itself a moment later, once the map has nothing else to show; if the player has left by
// then, on the board. That it still has to is kept on the device.
class IdolFound {
public:
    IdolFound(std::shared_ptr<IUserPlayerPrefs> prefs, std::shared_ptr<IdolsService> idols, std::shared_ptr<MapAtRest> map, MessageBroker bus,
              std::shared_ptr<IIdolsNavigator> navigator, std::shared_ptr<IdolsMetrics> metrics);
    bool IsWaiting() const;  // its player hasn't seen it yet
    bool IsDueOnTheBoard() const { return IsWaiting() && !_map->IsOpen(); }
    void Show() { Introduce().Subscribe(_life); }
    // One unit once its player has seen it, or at once if nobody waits to.
    Observable<Unit> Introduce();

private:
    std::shared_ptr<IUserPlayerPrefs> _prefs;
    std::shared_ptr<IdolsService> _idols;
    std::shared_ptr<MapAtRest> _map;
    std::shared_ptr<IIdolsNavigator> _navigator;
    Lifetime _life;
};

}  // namespace Vandrel::Idols
