#include "wiring.h"

#include "board/gateways.h"
#include "foundation/wiring.h"
#include "hex/board_entry.h"
#include "ui/goal_popups.h"

namespace Vandrel {
namespace {

// Levels on a hexagon map: none is left unfinished, and none asks for stars.
const Observable<Unit> done = Observable<Unit>::Return({});
const Observable<bool> yes = Observable<bool>::Return(true);
const Observable<bool> no = Observable<bool>::Return(false);

struct OpenWay final : Board::IFlowPaywallGateway {
    Observable<bool> CanMoveToTileLevel(int) override { return yes; }
    Observable<bool> ShouldUnlockNextPaywall() override { return no; }
    Observable<int> GetNextPaywallLevel() override { return Observable<int>::Return(std::numeric_limits<int>::max()); }
    Observable<Unit> ShowPaywallFeedbackWith(bool, int) override { return done; }
    Observable<bool> IsNextPaywallUnlocked() override { return yes; }
};
struct NoUnfinishedLevel final : Hex::IUnfinishedLevelRepository {
    void Save(int) override {}
    int GetLevel() override { return -1; }
    void Clear() override {}
    bool LevelIsSet() override { return false; }
};
struct NothingUnfinishedToPlay final : Hex::ICoreGameplayShouldPlayUnfinishedLevel {
    bool Execute() override { return false; }
};
struct NoGrid final : Hex::ICoreGameplayCreateGridGateway {
    Observable<Unit> Do() override { return done; }
};
struct NoHexMap final : Hex::IHexMainViewNavigationService {
    Ref<Hex::IHexMainView> Navigate(bool) override { throw std::logic_error("there are no levels on a hexagon map"); }
};
struct NoStarsPopup final : Ui::GoalPopupsNavigationGateway {
    Observable<bool> NavigateToGoalStarsPopup(int, bool) override { return yes; }
};
struct NoUnfinishedGrid final : Hex::ICoreGameplayCreateUnfinishedGridGateway {
    Observable<Unit> Do() override { return done; }
};

const Neutral hex([] {
    Fallback<OpenWay>(ServiceProvider::FlowPaywallGateway);
    Fallback<NoUnfinishedLevel>(RepositoryProvider::UnfinishedLevelRepository);
    Fallback<NothingUnfinishedToPlay>(ServiceProvider::HexShouldPlayUnfinishedLevel);
    Fallback<NoHexMap>(ServiceProvider::HexMainViewNavigation);
    Fallback<NoStarsPopup>(ServiceProvider::GoalPopupsNavigation);
    Fallback<NoGrid>(ServiceProvider::HexCreateGrid);
    Fallback<NoUnfinishedGrid>(ServiceProvider::HexCreateUnfinishedGrid);
});

}  // namespace
}  // namespace Vandrel
