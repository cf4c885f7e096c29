#pragma once

#include "hex/main_view_navigator.h"
#include "shell/navigation_service.h"
#include "shell/transitions.h"

namespace Vandrel::Board {

// Opens a map of hexagons over the board, behind a curtain or at once. HexMap: the view that shows it.
template <class HexMap>
class HexMainViewNavigator final : public Hex::IHexMainViewNavigator {
public:
    explicit HexMainViewNavigator(std::shared_ptr<Shell::IOverlayTransition> curtain) : _curtain(std::move(curtain)) {}
    Ref<Hex::IHexMainView> Navigate(bool showLoading) override {
        const auto transition = showLoading ? _curtain : std::make_shared<Shell::EmptyOverlayTransition>();
        const Ref<HexMap> map = Shell::NavigationService::GetOrCreateInstance<HexMap>();
        Shell::Navigate(map, {.type = Shell::NavigationType::OVERLAY, .overlayTransition = transition, .destroyOnUnload = true});
        return map;
    }

private:
    std::shared_ptr<Shell::IOverlayTransition> _curtain;
};

}  // namespace Vandrel::Board
