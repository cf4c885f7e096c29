#include "idols/map_at_rest.h"

namespace Vandrel::Idols {

MapAtRest::MapAtRest(MessageBroker bus) {
    const auto on = [this](bool& what, bool value) {
        return [this, &what, value] {
            what = value;
            Update();
        };
    };
    bus.Receive<Hex::SubLevelStartEvent>().Subscribe(_life, on(_isOpen, true));
    bus.Receive<Hex::CloseGameEvent>().Subscribe(_life, on(_isOpen, false));
    bus.Receive<Shell::PlayerReadyEvent>().Subscribe(_life, [this] {  // loaded anew, be it from the middle of a map
        _isOpen = false;
        _takesTouches = true;
        Update();
    });
    bus.Receive<Hex::DisableTilesInteractabilityEvent>().Subscribe(_life, on(_takesTouches, false));
    bus.Receive<Hex::RestoreTilesInteractabilityEvent>().Subscribe(_life, on(_takesTouches, true));
}

}  // namespace Vandrel::Idols
