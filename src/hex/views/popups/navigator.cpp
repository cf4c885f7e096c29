#include "views/popups/navigator.h"

#include "hex/game_events.h"
#include "views/popups/level_popups.h"
#include "views/popups/offers.h"
#include "views/star_gate/feedback.h"

namespace Vandrel::Hex {
namespace {

const auto whenGone = [](int) { return Unit(); };
const auto firstButton = [](int answer) { return answer == 0; };

template <class Popup>
Observable<Unit> Tell(const Paywall& paywall) {
    return Observable<Unit>::Defer([paywall] {
        const auto popup = OpenPopup<Popup>();
        popup->ShowWith(paywall);
        return popup->Answer().Select(whenGone);
    });
}

}  // namespace

Observable<int> HexGameplayNavigator::AnswerOf(const Ref<UnityStarsPopupViewBase>& popup) const {
    _eventBus.Publish(GoalPopUpShowEvent());
    return popup->Answer().Do([bus = _eventBus] { bus.Publish(GoalPopUpCloseEvent()); });
}

Observable<bool> HexGameplayNavigator::NavigateToGoalPopUp(int starsAmount, int levelId, bool canClosePopup) {
    return Observable<bool>::Defer([=, this] {
        const auto popup = OpenPopup<UnityGoalPopUpView>();
        popup->ShowWith(starsAmount, levelId, canClosePopup);
        return AnswerOf(popup).Select(firstButton);
    });
}
Observable<Unit> HexGameplayNavigator::NavigateToRulesPopUp() {
    return Observable<Unit>::Defer([] { return OpenPopup<UnityHexRulesPopup>()->Show(); });
}
Observable<Unit> HexGameplayNavigator::NavigateToWinPopUp(int starsAmount) {
    return Observable<Unit>::Defer([this, starsAmount, level = _level->Number(), isChained = _config->IsHexChainedEnabled()] {
        const auto popup = OpenPopup<UnityWinPopUpView>();
        if (!isChained) {
            popup->ShowWith(starsAmount, level, _config->IsOnboardingEnabled() && _level->IsFirst());
            return AnswerOf(popup).Select(whenGone);
        }
        popup->ShowChainedWon(level);
        return popup->Answer().Select(whenGone);
    });
}
Observable<Unit> HexGameplayNavigator::NavigateToLosePopUp() {
    return Observable<Unit>::Defer([this] {
        const auto popup = OpenPopup<UnityLosePopUpView>();
        const std::string& cause = _level->LoseCause.Get();
        popup->ShowReason(cause == LoseCauseRepository::LavaReachedCharacter ? "lava"
                          : !_config->IsHexChainedEnabled()                  ? ""
                          : cause.empty()                                    ? "tries"
                                                                             : "tasks");
        return popup->Answer().Select(whenGone);
    });
}
Observable<bool> HexGameplayNavigator::NavigateToResignPopUp() {
    return Observable<bool>::Defer([stars = _level->Stars.Get(), isChained = _config->IsHexChainedEnabled()] {
        const auto popup = OpenPopup<UnityResignPopupView>();
        popup->ShowWith(stars, isChained);
        return popup->Answer().Select(firstButton);
    });
}
Observable<Unit> HexGameplayNavigator::NavigateToNotEnoughStarsPopup() {
    return Observable<Unit>::Defer([] { return OpenPopup<UnityNoEnoughStarsView>()->Answer().Select(whenGone); });
}

Observable<Category> HexGameplayNavigator::NavigateToSelectCategoryPopup() {
    _metrics->TrackEventWith("nav_category_select");
    return Observable<Category>::Defer(
        [] { return OpenPopup<UnitySelectCategoryPopup>()->Choice().Select([](int choice) { return Category(choice); }); });
}
Observable<bool> HexGameplayNavigator::Sell(const Ref<OfferView>& popup, int price, OfferCounts& counts, bool wasAutomaticallyOpened) {
    const OfferParts parts{{_level, &counts}, _metrics, _resources, _ads, _errors, _notEnoughCoins};
    const auto presenter = std::make_shared<OfferPresenter>(popup, parts, price, Board::NameOf(_config->CurrentLevelType()));
    popup->Keep(presenter);
    presenter->Show(wasAutomaticallyOpened);
    return popup->Choice().Select([](int choice) { return choice <= OfferView::Video; });
}
Observable<DontBlockTileChoice> HexGameplayNavigator::NavigateToDontBlockTile(const std::string& skin, bool wasAutomaticallyOpened) {
    return Observable<DontBlockTileChoice>::Defer([=, this] {
        const auto popup = OpenPopup<DontBlockTileView>();
        popup->ShowSkin(skin);
        const int price = _config->GetDontBlockTilePrice(_level->Offers.UsedTimes);
        return Sell(popup, price, _level->Offers, wasAutomaticallyOpened).Select([](bool sold) {
            return sold ? DontBlockTileChoice::Accepted : DontBlockTileChoice::Refused;
        });
    });
}
Observable<HexTimerAnotherChanceOption> HexGameplayNavigator::NavigateToHexTimerAnotherChancePopup() {
    return Observable<HexTimerAnotherChanceOption>::Defer([this] {
        const auto popup = OpenPopup<UnityHexTimerAnotherChanceView>();
        return Sell(popup, _config->GetHexTimerAnotherChanceCoins(), _level->LavaOffers, true).Select([](bool sold) {
            return sold ? HexTimerAnotherChanceOption::Accepted : HexTimerAnotherChanceOption::Refused;
        });
    });
}
Observable<Unit> HexGameplayNavigator::NavigateToPadlockUnlock() {
    return Observable<Unit>::Start([] { OpenPopup<UnityPadlockUnlockView>(); });
}
Observable<Unit> HexGameplayNavigator::NavigateToPadlockLockedTooltip() {
    return Observable<Unit>::Defer([] { return OpenPopup<UnityPadlockLockedTooltipView>()->Answer().Select(whenGone); });
}
Observable<Unit> HexGameplayNavigator::NavigateToPaywallFailedFeedback(const Paywall& paywall) {
    return Tell<UnityPayWallFailedFeedbackView>(paywall);
}
Observable<Unit> HexGameplayNavigator::NavigateToPaywallCompletedFeedback(const Paywall& paywall) {
    return Tell<UnityPayWallCompletedFeedbackView>(paywall);
}

}  // namespace Vandrel::Hex
