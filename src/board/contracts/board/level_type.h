#pragma once

namespace Vandrel::Board {

// How a level is played. The names are part of what is stored and sent; there is no 5.
enum class LevelType { Regular = 0, Streak = 1, Topic = 2, Rescue = 3, PickAPrize = 4, HexLevel = 6, HexChained = 7 };
const char* NameOf(LevelType type);

}  // namespace Vandrel::Board
