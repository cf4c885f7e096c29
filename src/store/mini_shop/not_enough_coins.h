#pragma once

#include "store/mini_shop.h"

namespace Vandrel {
class IGameSettingsService;
namespace Shell {
class IFloatingFeedbackNavigator;
}
}  // namespace Vandrel

namespace Vandrel::Store {

class NotEnoughCoins final : public INotEnoughCoins {
public:
    // Asked for when somebody is led there: this is made before there is anything to sell.
    using Shop = std::function<std::shared_ptr<IMiniShopNavigator>()>;
    NotEnoughCoins(std::shared_ptr<IGameSettingsService> settings, Shop shop, std::shared_ptr<Shell::IFloatingFeedbackNavigator> feedback)
        : _settings(std::move(settings)), _shop(std::move(shop)), _feedback(std::move(feedback)) {}
    Observable<ShopResources> Execute(const std::string& referral) override;

private:
    std::shared_ptr<IGameSettingsService> _settings;
    Shop _shop;
    std::shared_ptr<Shell::IFloatingFeedbackNavigator> _feedback;
};

}  // namespace Vandrel::Store
