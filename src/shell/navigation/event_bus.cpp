#include "shell/event_bus.h"

#include "shell/navigator.h"

namespace Vandrel::Shell {

NavigatorListener& NavigatorListener::Instance() {
    static NavigatorListener listener;
    return listener;
}
Observable<Ref<View>> NavigatorListener::OnNewCurrentView() const { return _currentView.AsObservable(); }
void NavigatorListener::SetCurrentView(const Ref<View>& view) { _currentView.Set(view); }
void NavigatorListener::SetCurrentView(const Ref<Navigator>& navigator) {
    try {
        SetCurrentView(navigator->CurrentView());
    } catch (const std::exception&) {
        // an empty navigator, or one that is gone: the view stays
    }
}

}  // namespace Vandrel::Shell
