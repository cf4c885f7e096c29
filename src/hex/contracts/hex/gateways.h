#pragma once

#include "hex/category.h"
#include "hex/lava.h"
#include "hex/offers.h"
#include "hex/paywall.h"
#include "hex/tile_events.h"

// What the rules of a level on a hexagon map ask of screens and of other features. Each answers once, then ends.
namespace Vandrel::Hex {

// An answer ends the question's screen. Nothing: it couldn't be asked, and the tile stays as it was. Whether it is one of
// the player's first steps, the screen finds out itself.
class HexQuestionGateway {
public:
    virtual ~HexQuestionGateway() = default;
    virtual Observable<QuestionAnsweredEvent> ShowQuestion(Category category, bool isForStar) = 0;
    virtual Observable<QuestionAnsweredEvent> ShowTopicQuestion(const std::string& topicId, bool isForStar) = 0;
    virtual void InitializeQuestions() = 0;  // of a level that opens
};

// A chest comes out of its tile. The popup grants what is in it as it opens, and answers then.
class IShowRewardsScreenGateway {
public:
    virtual ~IShowRewardsScreenGateway() = default;
    virtual Observable<Unit> ShowRewardPopUpWith(const std::vector<Shell::Reward>& rewards, bool multiplyRewardEnabled) = 0;
};

// The player chooses a topic; an empty one: there are none, and any question will do.
class ICoreGameplayTopicsGateway {
public:
    virtual ~ICoreGameplayTopicsGateway() = default;
    virtual Observable<std::string> Show(bool isForStar) = 0;  // its id
};

// True: an idol has mended the tile, which is a category in lower case, "star" or "topic".
class ICoreGameplayIdolGateway {
public:
    virtual ~ICoreGameplayIdolGateway() = default;
    virtual Observable<bool> ShowFreeTileRepairWhenAvailable(const std::string& tile) = 0;
};

// The popups over the map. Those without a result answer when they have gone.
class IHexGameplayNavigator {
public:
    virtual ~IHexGameplayNavigator() = default;
    virtual Observable<bool> NavigateToGoalPopUp(int starsAmount, int levelId, bool canClosePopup) = 0;  // true: play
    virtual Observable<Unit> NavigateToRulesPopUp() = 0;
    virtual Observable<Unit> NavigateToWinPopUp(int starsAmount) = 0;
    virtual Observable<Unit> NavigateToLosePopUp() = 0;
    virtual Observable<bool> NavigateToResignPopUp() = 0;  // true: leave
    virtual Observable<Unit> NavigateToNotEnoughStarsPopup() = 0;
    virtual Observable<Category> NavigateToSelectCategoryPopup() = 0;
    // skin: "default", "star", "last_star", "last_chance" or "no_more_attempts"
    virtual Observable<DontBlockTileChoice> NavigateToDontBlockTile(const std::string& skin, bool wasAutomaticallyOpened) = 0;
    virtual Observable<HexTimerAnotherChanceOption> NavigateToHexTimerAnotherChancePopup() = 0;
    virtual Observable<Unit> NavigateToPadlockUnlock() = 0;
    virtual Observable<Unit> NavigateToPadlockLockedTooltip() = 0;
    virtual Observable<Unit> NavigateToPaywallFailedFeedback(const Paywall& paywall) = 0;
    virtual Observable<Unit> NavigateToPaywallCompletedFeedback(const Paywall& paywall) = 0;
};

}  // namespace Vandrel::Hex

namespace Vandrel::ServiceProvider {
inline constexpr Accessor<Hex::ICoreGameplayIdolGateway> HexIdol{"ServiceProvider.HexIdol"};
}
