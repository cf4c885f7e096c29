#pragma once

#include "board/level_transition.h"
#include "hex/main_view_navigator.h"
#include "shell/global_objects.h"
#include "shell/navigation_service.h"
#include "shell/transitions.h"

namespace Vandrel::Board {

// Opens a map of hexagons over the board, behind a curtain or at once. HexMap: the view that shows it.
template <class HexMap>
class HexMainViewNavigator final : public Hex::IHexMainViewNavigator {
public:
    Ref<Hex::IHexMainView> Navigate(bool showLoading) override {
        const Ref<HexMap> map = Shell::NavigationService::GetOrCreateInstance<HexMap>();
        Shell::Navigate(map, Shell::UnityGlobalObjectsProvider::GetMainNavigator(),
                        {.type = Shell::NavigationType::OVERLAY, .overlayTransition = OverlayTransition(showLoading), .destroyOnUnload = true});
        return map;
    }

private:
    static std::shared_ptr<Shell::IOverlayTransition> OverlayTransition(bool showLoading) {
        if (showLoading) return ServiceProvider::LevelTransition();
        return std::make_shared<Shell::EmptyOverlayTransition>();
    }
};

}  // namespace Vandrel::Board
