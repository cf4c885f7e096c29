#pragma once

#include "hex/gateways.h"
#include "hex/main_view_navigator.h"
#include "logic/state/level_in_play.h"
#include "logic/turn/tiles_interactability.h"
#include "streams/broker.h"

namespace Vandrel::Hex {

// Opens the map of a level that was made ready.
class HexMainViewNavigationService final : public IHexMainViewNavigationService {
public:
    HexMainViewNavigationService(std::shared_ptr<IHexMainViewNavigator> navigator, std::shared_ptr<LevelInPlay> level, MessageBroker eventBus)
        : _navigator(std::move(navigator)), _level(std::move(level)), _eventBus(std::move(eventBus)) {}
    Ref<IHexMainView> Navigate(bool showLoading) override;

private:
    std::shared_ptr<IHexMainViewNavigator> _navigator;
    std::shared_ptr<LevelInPlay> _level;
    MessageBroker _eventBus;
};

// The rules: by themselves only the first time on this device.
class ShowRulesPopup {
public:
    ShowRulesPopup(std::shared_ptr<IHexGameplayNavigator> navigator, std::shared_ptr<ILocalPlayerPrefs> prefs,
                   std::shared_ptr<TilesInteractabilityService> touches)
        : _navigator(std::move(navigator)), _tutorial(std::move(prefs)), _touches(std::move(touches)) {}
    Observable<Unit> Execute(bool openAutomatically);

private:
    std::shared_ptr<IHexGameplayNavigator> _navigator;
    HexGameplayTutorialRepository _tutorial;
    std::shared_ptr<TilesInteractabilityService> _touches;
};

}  // namespace Vandrel::Hex
