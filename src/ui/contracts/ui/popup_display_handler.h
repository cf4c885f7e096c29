#pragma once

#include "engine/animator.h"
#include "engine/object.h"

namespace Vandrel::Ui {

// A popup that lies in its screen, and is switched on when it's needed: its animator brings it, and takes it away on a trigger.
class PopupDisplayHandler final : public Component {
public:
    // Of any of them.
    static Observable<Unit> OnPopupOpened();
    static Observable<Unit> OnPopupClosed();

    void Show();                                                   // at once
    void Hide();                                                   // likewise
    Observable<Unit> Open();                                       // one unit when it has come
    Observable<Unit> Close(const std::string& trigger = "close");  // one unit when it has gone

private:
    Ref<Animator> _animator = Field("animator", &_animator);
    AwaitedStates _awaited{this, &_animator, {"WQOPopupBaseOut"}};
};

}  // namespace Vandrel::Ui
