#include "popups/message_popups.h"

#include "popups/default_popup.h"
#include "shell/navigation_service.h"
#include "streams/scheduler.h"

namespace Vandrel::Ui {

Observable<Unit> MessagePopups::Show(const Message& message) {
    const Waiting next{message, {}};
    if (_open) _waiting.push_back(next);
    else Open(next);
    return next.closed.AsObservable();
}

void MessagePopups::Open(const Waiting& next) {
    const Ref<DefaultPopupView> popup = Shell::NavigationService::GetOrCreateInstance<DefaultPopupView>();
    popup->WithParameters(next.message, [this, closed = next.closed] {
        closed.OnNext(Unit());
        closed.OnCompleted();
        // In a later step, when the popup has left its navigator for good.
        MainLoop::Post([this] {
            _open = false;
            if (_waiting.empty()) return;
            const Waiting first = _waiting.front();
            _waiting.erase(_waiting.begin());
            Open(first);
        });
    });
    Shell::Navigate(popup, {.type = Shell::NavigationType::OVERLAY, .useOverlay = next.message.useOverlay});
    _open = true;
}

}  // namespace Vandrel::Ui
