#pragma once

#include "engine/component.h"
#include "engine/ref.h"
#include "streams/time.h"

namespace Vandrel {

class Animator;
class CanvasGroup;

// What lies behind a popup, as the veil does: it comes softly, and goes while the popup beside it plays its way out. Beside
// none that has such a state it is simply there.
class Backdrop final : public Component {
public:
    void OnEnabled() override;
    void OnLateUpdate() override;

private:
    std::string _leaving = Field("leaving", &_leaving, "");  // the state
    Ref<Animator> _popup;
    Ref<CanvasGroup> _group;
    TimeSpan _since;
};

}  // namespace Vandrel
