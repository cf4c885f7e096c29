#pragma once

#include "foundation/accessor.h"
#include "streams/observable.h"

namespace Vandrel::Leagues {

// Trophies for what happened in the game: "MAP_COMPLETE".
class IGrantTrophiesAction {
public:
    virtual ~IGrantTrophiesAction() = default;
    virtual void Execute(const std::string& eventId) = 0;
};
// Trophies for a won level, as many as it had questions.
class IGrantLevelCompletedTrophiesAction {
public:
    virtual ~IGrantLevelCompletedTrophiesAction() = default;
    virtual void Execute(int levelQuestions) = 0;
};
// Shows those that came since the last time, on the pawn; one unit, at once when there are none.
class IShowEarnedTrophiesAction {
public:
    virtual ~IShowEarnedTrophiesAction() = default;
    virtual Observable<Unit> Execute() = 0;
};

}  // namespace Vandrel::Leagues

namespace Vandrel::ActionsProvider {
inline constexpr Accessor<Leagues::IGrantTrophiesAction> GrantTrophiesAction{"ActionsProvider.GrantTrophiesAction"};
inline constexpr Accessor<Leagues::IGrantLevelCompletedTrophiesAction> GrantLevelCompletedTrophies{"ActionsProvider.GrantLevelCompletedTrophies"};
inline constexpr Accessor<Leagues::IShowEarnedTrophiesAction> ShowEarnedTrophies{"ActionsProvider.ShowEarnedTrophies"};
}  // namespace Vandrel::ActionsProvider
