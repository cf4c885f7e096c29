#include "board/level_type.h"

namespace Vandrel::Board {

const char* NameOf(LevelType type) {
    switch (type) {
        case LevelType::Regular: return "Regular";
        case LevelType::Streak: return "Streak";
        case LevelType::Topic: return "Topic";
        case LevelType::Rescue: return "Rescue";
        case LevelType::PickAPrize: return "PickAPrize";
        case LevelType::HexLevel: return "HexLevel";
        case LevelType::HexChained: return "HexChained";
    }
    return "Unknown";
}

}  // namespace Vandrel::Board
