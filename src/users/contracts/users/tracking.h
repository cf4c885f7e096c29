#pragma once

#include "shell/accessor.h"
#include "streams/observable.h"

namespace Vandrel::Users {

// Whether the player may be asked for permission to be tracked.
class ICanShowIDFA {
public:
    virtual ~ICanShowIDFA() = default;
    virtual Observable<bool> Execute() = 0;
};

// The panel with that question, inside the loading screen.
class ITrackingPrompt {
public:
    virtual ~ITrackingPrompt() = default;
    virtual Observable<Unit> ListenToUserChoice() = 0;  // the answer was given
};

}  // namespace Vandrel::Users

namespace Vandrel::ServiceProvider {
inline constexpr Accessor<Users::ICanShowIDFA> CanShowIDFA{"ServiceProvider.CanShowIDFA"};
}
