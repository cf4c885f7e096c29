#pragma once

#include "hex/gateways.h"
#include "logic/state/level_in_play.h"

namespace Vandrel::Hex {

// Opens the popups of the map.
class HexGameplayNavigator final : public IHexGameplayNavigator {
public:
    explicit HexGameplayNavigator(std::shared_ptr<LevelInPlay> level) : _level(std::move(level)) {}
    Observable<bool> NavigateToGoalPopUp(int starsAmount, int levelId, bool canClosePopup) override;
    Observable<Unit> NavigateToRulesPopUp() override;
    Observable<Unit> NavigateToWinPopUp(int starsAmount) override;
    Observable<Unit> NavigateToLosePopUp() override;
    Observable<bool> NavigateToResignPopUp() override;
    Observable<Unit> NavigateToNotEnoughStarsPopup() override;
    Observable<Category> NavigateToSelectCategoryPopup() override;
    Observable<DontBlockTileChoice> NavigateToDontBlockTile(const std::string& skin, bool wasAutomaticallyOpened) override;
    Observable<HexTimerAnotherChanceOption> NavigateToHexTimerAnotherChancePopup() override;
    Observable<Unit> NavigateToPadlockUnlock() override;
    Observable<Unit> NavigateToPadlockLockedTooltip() override;
    Observable<Unit> NavigateToPaywallFailedFeedback(const std::string& tidReachableStatus) override;
    Observable<Unit> NavigateToPaywallCompletedFeedback() override;

private:
    std::shared_ptr<LevelInPlay> _level;
};

}  // namespace Vandrel::Hex
