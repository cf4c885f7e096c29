#pragma once

#include "foundation/accessor.h"
#include "foundation/event.h"
#include "streams/maybe.h"

namespace Vandrel::Leagues {

// Leagues rise with PrefabId: three of wood, three of silver, three of gold, then diamond.
struct League {
    std::string Id, Name;
    int PrefabId = 0;
    std::string TranslationId;  // of its name; empty: the game has no picture of this league
    bool operator==(const League&) const = default;
};

// Where the player stands, as far as it is known.
class IGetCurrentUserLeague {
public:
    virtual ~IGetCurrentUserLeague() = default;
    virtual Maybe<League> Execute(const std::string& userId) = 0;
};

// The player has joined a league again.
class UserLeagueUpdatedEvent final : public Event {
public:
    UserLeagueUpdatedEvent() : Event("userleague_updated") {}
};

}  // namespace Vandrel::Leagues

namespace Vandrel::ActionsProvider {
inline constexpr Accessor<Leagues::IGetCurrentUserLeague> GetCurrentUserLeague{"ActionsProvider.GetCurrentUserLeague"};
}
