#pragma once

#include "foundation/accessor.h"
#include "streams/maybe.h"
#include "streams/observable.h"

namespace Vandrel::Users {

enum class IDFAStatus { Authorized, Denied, Restricted, NotDeterminated, Unknown, NotSupported };

enum class IDFAPrePromptStatus { Authorized, Denied, NotDisplayed };
// The player has answered the system's question. Through the MessageBroker, for whoever wants to know.
struct IDFAAuthorizationEvent {
    IDFAPrePromptStatus PrePromptStatus;
    Maybe<IDFAStatus> AuthorizationResponse;
};

// What the operating system says about tracking the player.
class ITrackingAuthorisation {
public:
    virtual ~ITrackingAuthorisation() = default;
    virtual void EnablePromptSinceIOS14() {}       // the system has a question of its own from that version on
    virtual bool CanShowPrePrompt() = 0;           // whether the game may ask first; a yes counts as having asked
    virtual Observable<IDFAStatus> Request() = 0;  // the system's own question, and its answer
};

// Whether the player may be asked for permission to be tracked.
class ICanShowIDFA {
public:
    virtual ~ICanShowIDFA() = default;
    virtual Observable<bool> Execute() = 0;
};

// The game's own panel with that question, inside the loading screen. Activate its object to ask.
class IGameIDFAPopUpWidget {
public:
    virtual ~IGameIDFAPopUpWidget() = default;
    virtual Observable<Unit> ListenToUserChoice() = 0;  // one item and the end, once the player has answered
};

}  // namespace Vandrel::Users

namespace Vandrel::ServiceProvider {
inline constexpr Accessor<Users::ITrackingAuthorisation> TrackingAuthorisation{"ServiceProvider.TrackingAuthorisation"};
inline constexpr Accessor<Users::ICanShowIDFA> CanShowIDFA{"ServiceProvider.CanShowIDFA"};
}  // namespace Vandrel::ServiceProvider
