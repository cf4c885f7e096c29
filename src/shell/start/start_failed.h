#pragma once

#include "engine/button.h"

namespace Vandrel::Shell {

// What the player sees when a step of the start failed, perhaps before there are any other screens.
class StartFailed : public Component {
public:
    static Observable<Unit> AskToTryAgain();  // one item at the tap

private:
    Ref<Button> _again = Field("again", &_again);
};

}  // namespace Vandrel::Shell
