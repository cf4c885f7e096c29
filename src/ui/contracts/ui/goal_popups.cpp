#include "ui/goal_popups.h"

namespace Vandrel::Ui {

const char* NameOf(LevelGoalType type) {
    constexpr const char* names[] = {"Regular", "Streak", "Topic", "Rescue", "PickAPrize", "RescueRush", "HexLevel", "HexChained"};
    return names[static_cast<int>(type)];
}

}  // namespace Vandrel::Ui
