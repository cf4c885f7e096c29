#pragma once

#include "ads/ads_provider.h"
#include "hex/gateways.h"
#include "logic/game/metrics.h"
#include "shell/error_popup.h"
#include "store/mini_shop.h"
#include "streams/broker.h"

namespace Vandrel::Hex {

class OfferView;
class UnityStarsPopupViewBase;

// Opens the popups of the map.
class HexGameplayNavigator final : public IHexGameplayNavigator {
public:
    HexGameplayNavigator(std::shared_ptr<LevelInPlay> level, std::shared_ptr<HexGameConfig> config, std::shared_ptr<HexMetrics> metrics,
                         std::shared_ptr<Economy::IUserResources> resources, std::shared_ptr<Ads::IAdsProvider> ads, MessageBroker eventBus,
                         std::shared_ptr<Shell::IErrorPopupProvider> errors, std::shared_ptr<Store::INotEnoughCoins> notEnoughCoins)
        : _level(std::move(level)), _config(std::move(config)), _metrics(std::move(metrics)), _resources(std::move(resources)), _ads(std::move(ads)),
          _eventBus(std::move(eventBus)), _errors(std::move(errors)), _notEnoughCoins(std::move(notEnoughCoins)) {}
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
    Observable<Unit> NavigateToPaywallFailedFeedback(const Paywall& paywall) override;
    Observable<Unit> NavigateToPaywallCompletedFeedback(const Paywall& paywall) override;

private:
    Observable<int> AnswerOf(const Ref<UnityStarsPopupViewBase>& popup) const;  // tells of its coming and going
    Observable<bool> Sell(const Ref<OfferView>& popup, int price, OfferCounts& counts, bool wasAutomaticallyOpened);

    std::shared_ptr<LevelInPlay> _level;
    std::shared_ptr<HexGameConfig> _config;
    std::shared_ptr<HexMetrics> _metrics;
    std::shared_ptr<Economy::IUserResources> _resources;
    std::shared_ptr<Ads::IAdsProvider> _ads;
    MessageBroker _eventBus;
    std::shared_ptr<Shell::IErrorPopupProvider> _errors;
    std::shared_ptr<Store::INotEnoughCoins> _notEnoughCoins;
};

}  // namespace Vandrel::Hex
