#pragma once

#include "streams/observable.h"

namespace Vandrel {

// What lies above the backend, and hears of it from here.
struct BackendListeners {
    std::function<void()> updateWanted;  // the server wants a newer version of the game than this one
    std::function<void(const std::string& property, const std::string& value)> campaignKnown;  // what brought the player here
    std::function<Observable<Unit>()> renewSession = nullptr;                                  // the player's token counts no longer
};
void RegisterBackend(BackendListeners listeners);  // called by its wiring

}  // namespace Vandrel
