#pragma once

#include "foundation/event.h"

namespace Vandrel::PickAPrize {

// The player has got further at the stall than before in this game.
class PickAPrizeStageReachedEvent final : public Event {
public:
    explicit PickAPrizeStageReachedEvent(int stageNumber) : StageNumber(stageNumber) {}
    const int StageNumber;  // from 1 on
};

// The button beside the board was tapped: the board opens the stall.
class ButtonWidgetClicked final : public Event {};

}  // namespace Vandrel::PickAPrize
