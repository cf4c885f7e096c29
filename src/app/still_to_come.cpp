/*
 * Gives the game harmless answers where a feature is absent, so that callers need no special case.
 * Most structs implement one interface by doing nothing or by returning a fixed value, and the
 * table at the end ties them to their providers as fallbacks. Streams are answered at once, and
 * callbacks and signals that a caller may wait for are still given. What is returned has to fit
 * together within a feature, as with the two methods that tell of an unfinished level.
 */
#include "board/gateways.h"
#include "device/app_rater.h"
#include "device/deep_links.h"
#include "device/local_notifications.h"
#include "foundation/wiring.h"
#include "hex/board_entry.h"
#include "leagues/current_league.h"
#include "leagues/trophies.h"
#include "missions/feedback.h"
#include "store/mini_shop.h"
#include "store/progressive_offer.h"
#include "ui/goal_popups.h"
#include "wiring.h"

// What features answer that aren't built yet: a row each, which whoever builds the feature deletes (what a wiring file
// provides wins meanwhile). One neutral item and the end, never an empty stream, or a turn would wait for ever.
namespace Vandrel {
namespace {

// Shared by the methods below that have nothing to report: one item, then the end, for whoever
// subscribes.
const Observable<Unit> done = Observable<Unit>::Return({});
const Observable<bool> yes = Observable<bool>::Return(true), no = Observable<bool>::Return(false);

// Stars that a level asks for: none does.
struct OpenWay final : Board::IFlowPaywallGateway {
    // The way is open at any level, whatever number is asked for.
    Observable<bool> CanMoveToTileLevel(int) override { return yes; }
    // No, although IsNextPaywallUnlocked says yes: there is nothing left to unlock, so no
    // unlocking should begin.
    Observable<bool> ShouldUnlockNextPaywall() override { return no; }
    // The largest int lies beyond any level, so a comparison with the player's level doesn't find
    // a paywall reached.
    Observable<int> GetNextPaywallLevel() override { return Observable<int>::Return(std::numeric_limits<int>::max()); }
    Observable<Unit> ShowPaywallFeedbackWith(bool, int) override { return done; }
    Observable<bool> IsNextPaywallUnlocked() override { return yes; }
};

// Levels on a hexagon map: none is left unfinished.
struct NoUnfinishedLevel final : Hex::IUnfinishedLevelRepository {
    void Save(int) override {}
    // No level has this number. It goes with LevelIsSet, which says false; Save drops its level,
    // so the two can't come to disagree.
    int GetLevel() override { return -1; }
    void Clear() override {}
    bool LevelIsSet() override { return false; }
};
struct NothingUnfinishedToPlay final : Hex::ICoreGameplayShouldPlayUnfinishedLevel {
    // Keeps callers from taking up a level that NoUnfinishedLevel couldn't name.
    bool Execute() override { return false; }
};
struct NoGrid final : Hex::ICoreGameplayCreateGridGateway {
    Observable<Unit> Do() override { return done; }
};
struct NoHexMap final : Hex::IHexMainViewNavigationService {
    // There is no view to return, and a null one would fail later and further away, so this throws
    // at once. It is the one answer here that isn't neutral: whoever gets this far has taken a
    // wrong turn.
    Ref<Hex::IHexMainView> Navigate(bool) override { throw std::logic_error("there are no levels on a hexagon map"); }
};
struct NoStarsPopup final : Ui::GoalPopupsNavigationGateway {
    // Yes without showing anything, so that whoever waits for the popup goes on.
    Observable<bool> NavigateToGoalStarsPopup(int, bool) override { return yes; }
};
struct NoUnfinishedGrid final : Hex::ICoreGameplayCreateUnfinishedGridGateway {
    Observable<Unit> Do() override { return done; }
};

// Leagues
struct NoTrophies final : Leagues::IGrantTrophiesAction {
    void Execute(const std::string&) override {}
};
struct NoLevelTrophies final : Leagues::IGrantLevelCompletedTrophiesAction {
    void Execute(int) override {}
};
struct NoTrophiesToShow final : Leagues::IShowEarnedTrophiesAction {
    // Ends at once, as there are no trophies to show; a sequence that waits for this step moves on
    // to the next.
    Observable<Unit> Execute() override { return done; }
};

struct NoLeague final : Leagues::IGetCurrentUserLeague {
    // Nothing means that the user is in no league, so callers have to be ready for an empty Maybe.
    Maybe<Leagues::League> Execute(const std::string&) override { return Nothing; }
};

// Missions: none is ever completed.
struct NoMission final : Missions::IMissionFeedbackRepository {
    // Stays empty even after Set, which drops what it is given.
    Maybe<Missions::WQOMission> Get() override { return Nothing; }
    void Set(const Maybe<Missions::WQOMission>&) override {}
    void Reset() override {}
};
struct NoMissionFeedback final : Missions::IClassicMissionsFeedback {
    // Tells at once that the feedback is over, within the call itself. Whoever waits for that
    // signal would otherwise wait for ever, but has to subscribe before calling ShowFeedback, as a
    // Subject doesn't repeat what has passed.
    void ShowFeedback(const Missions::WQOMission&) override { ServiceProvider::OnMissionFeedbackCompleted()->OnNext(); }
    void SetActive(bool) override {}
};
struct NoTopicMissions final : Missions::ITopicQuestionAnswerEventListener {
    void StartListening() override {}
    void StopListening() override {}
};


// Shop and offers
struct NothingBought final : Store::IMiniShopNavigator {
    // Resources as they are by default, in one item: the shop closes at once with nothing bought.
    Observable<Store::ShopResources> ShowMiniShop(const std::string&) override { return Observable<Store::ShopResources>::Return({}); }
};
struct NoOfferDue final : Store::IShouldOpenProgressiveIapPopUp {
    Observable<bool> Get() override { return no; }
};
struct NoOffer final : Store::IOpenProgressiveIapPopUp {
    void Execute(bool) override {}
};
struct NoOfferService final : Board::IProgressiveIAPService {
    void TryOpenPIAP() override {}
};

struct NeverRated final : Device::IAppRaterService {
    void RegisterWinLevelEvent() override {}
    Observable<bool> ShowPreRater() override { return no; }
};

struct NoNotifications final : Device::IDeepLinkNotificationsService {
    // No notification matches, so the fallback runs right here, before the call returns. Leaving
    // it out would drop what the caller wanted done in that case.
    void TryToMatchNotification(std::function<void()> fallback) override { fallback(); }
    std::string GetLaunchPayload() override { return {}; }
};
struct NoReminders final : Device::ILocalNotificationService {
    void OnApplicationPause(bool) override {}
    void OnApplicationQuit() override {}
};

const Neutral stillToCome([] {
    Fallback<OpenWay>(ServiceProvider::FlowPaywallGateway);
    Fallback<NoUnfinishedLevel>(RepositoryProvider::UnfinishedLevelRepository);
    Fallback<NothingUnfinishedToPlay>(ServiceProvider::HexShouldPlayUnfinishedLevel);
    Fallback<NoHexMap>(ServiceProvider::HexMainViewNavigation);
    Fallback<NoStarsPopup>(ServiceProvider::GoalPopupsNavigation);
    Fallback<NoGrid>(ServiceProvider::HexCreateGrid);
    Fallback<NoUnfinishedGrid>(ServiceProvider::HexCreateUnfinishedGrid);
    Fallback<NoTrophies>(ActionsProvider::GrantTrophiesAction);
    Fallback<NoLevelTrophies>(ActionsProvider::GrantLevelCompletedTrophies);
    Fallback<NoTrophiesToShow>(ActionsProvider::ShowEarnedTrophies);
    Fallback<NoLeague>(ActionsProvider::GetCurrentUserLeague);
    Fallback<NoMission>(RepositoryProvider::MissionFeedbackRepository);
    Fallback<NoMissionFeedback>(ServiceProvider::GetClassicMissionFeedback);
    Fallback<Subject<Unit>>(ServiceProvider::OnMissionFeedbackCompleted);
    Fallback<NoTopicMissions>(ServiceProvider::GetCollectibleTopicQuestionAnswerEventListener);
    Fallback<NothingBought>(ServiceProvider::MiniShopNavigator);
    Fallback<NoOfferDue>(ActionsProvider::ShouldOpenProgressiveIapPopUp);
    Fallback<NoOffer>(ActionsProvider::OpenProgressiveIapPopUp);
    Fallback<NoOfferService>(ServiceProvider::ProgressiveIAPService);
    Fallback<NeverRated>(ServiceProvider::AppRaterService);
    Fallback<NoNotifications>(ServiceProvider::DeepLinkNotificationsService);
    Fallback<NoReminders>(ServiceProvider::LocalNotification);
});

}  // namespace
}  // namespace Vandrel
