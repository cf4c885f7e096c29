#pragma once

#include "engine/scroll_view.h"
#include "shell/view.h"
#include "shop/assortment.h"
#include "shop/till.h"
#include "shop/widgets.h"

namespace Vandrel {
class INotifyEvent;
}

namespace Vandrel::Store {

struct ShopViewParts {
    std::shared_ptr<Assortment> assortment;
    std::shared_ptr<Till> till;
    std::shared_ptr<Ads::IAdsProvider> ads;
    std::shared_ptr<INotifyEvent> notifyEvent;
    std::function<void()> openSettings;
};

// The shop's tab.
class ShopView final : public Shell::UnityView {
public:
    void Provide(ShopViewParts parts) { _parts = std::move(parts); }
    void OnEnabled() override;

private:
    void DidAppear() override;
    void Show(const std::vector<ShopProduct>& products);

    Ref<Shelves> _shelves = Field("shelves", &_shelves);
    Ref<ScrollView> _scroll = Field("scroll", &_scroll);
    Ref<Button> _settingsButton = Field("settingsButton", &_settingsButton);
    ShopViewParts _parts;
};

}  // namespace Vandrel::Store
