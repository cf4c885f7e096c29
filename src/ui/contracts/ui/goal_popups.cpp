#include "ui/goal_popups.h"

namespace Vandrel::Ui {

const char* NameOf(LevelGoalType type) {
    constexpr const char* names[] = {"Regular", "Streak", "Topic", "Rescue", "PickAPrize", "RescueRush", "HexLevel", "HexChained"};
    return names[static_cast<int>(type)];
}

void ReadField(LevelGoalType& to, const std::string& word, const FieldSource&) {
    for (int i = 0; i <= static_cast<int>(LevelGoalType::HexChained); ++i)
        if (word == NameOf(static_cast<LevelGoalType>(i))) return void(to = static_cast<LevelGoalType>(i));
    throw std::runtime_error("'" + word + "' is no level type");
}

}  // namespace Vandrel::Ui
