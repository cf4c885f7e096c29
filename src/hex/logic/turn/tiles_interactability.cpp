#include "logic/turn/tiles_interactability.h"

#include "hex/game_events.h"

namespace Vandrel::Hex {

TilesInteractabilityService::TilesInteractabilityService(MessageBroker eventBus) : _eventBus(std::move(eventBus)) {
    _eventBus.Receive<ResetRepositoriesEvent>().Subscribe(_life, [this] {
        _reasons = std::min(_reasons, 1);
        Restore();
    });
}

void TilesInteractabilityService::Disable() {
    if (_reasons++ == 0) _eventBus.Publish(DisableTilesInteractabilityEvent());
}

void TilesInteractabilityService::Restore() {
    if (_reasons > 0 && --_reasons == 0) _eventBus.Publish(RestoreTilesInteractabilityEvent());
}

}  // namespace Vandrel::Hex
