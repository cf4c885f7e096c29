#include "wiring.h"

#include "foundation/wiring.h"
#include "leagues/current_league.h"
#include "leagues/trophies.h"

namespace Vandrel {
namespace {

// Leagues: nobody is in one.
const Observable<Unit> done = Observable<Unit>::Return({});

struct NoTrophies final : Leagues::IGrantTrophiesAction {
    void Execute(const std::string&) override {}
};
struct NoLevelTrophies final : Leagues::IGrantLevelCompletedTrophiesAction {
    void Execute(int) override {}
};
struct NoTrophiesToShow final : Leagues::IShowEarnedTrophiesAction {
    Observable<Unit> Execute() override { return done; }
};
struct NoLeague final : Leagues::IGetCurrentUserLeague {
    Maybe<Leagues::League> Execute(const std::string&) override { return Nothing; }
};

const Neutral leagues([] {
    Fallback<NoTrophies>(ActionsProvider::GrantTrophiesAction);
    Fallback<NoLevelTrophies>(ActionsProvider::GrantLevelCompletedTrophies);
    Fallback<NoTrophiesToShow>(ActionsProvider::ShowEarnedTrophies);
    Fallback<NoLeague>(ActionsProvider::GetCurrentUserLeague);
});

}  // namespace
}  // namespace Vandrel
