#include "logic/game/navigation.h"

#include "logic/domain/grid_events.h"

namespace Vandrel::Hex {

Ref<IHexMainView> HexMainViewNavigationService::Navigate(bool showLoading) {
    const GridCreatedEvent created{*_level->Grid.Load(), _level->Character.Load()};  // throws before an empty map is seen
    try {
        const Ref<IHexMainView> view = _navigator->Navigate(showLoading);
        _eventBus.Publish(created);
        _eventBus.Publish(Shell::OnEnterHexLevelEvent());
        return view;
    } catch (...) {
        _level->Reset();  // or the next start would try again
        throw;
    }
}

Observable<Unit> ShowRulesPopup::Execute(bool openAutomatically) {
    if (openAutomatically && _tutorial.HasSeenTutorial()) return Observable<Unit>::Return(Unit());
    _tutorial.SaveTutorialSeen();
    return _touches->During(_navigator->NavigateToRulesPopUp());  // nothing goes on meanwhile
}

}  // namespace Vandrel::Hex
