#pragma once

#include "foundation/accessor.h"
#include "streams/observable.h"

namespace Vandrel::Ui {

// The banner at a level's end; one answer when it has gone: whether the player wants to play the lost level again.
class IShowLevelEndPopUp {
public:
    virtual ~IShowLevelEndPopUp() = default;
    virtual Observable<bool> Execute(int levelNumber, bool questionResult) = 0;
};

}  // namespace Vandrel::Ui

namespace Vandrel::ActionsProvider {
inline constexpr Accessor<Ui::IShowLevelEndPopUp> ShowLevelEndPopUp{"ActionsProvider.ShowLevelEndPopUp"};
}
