#pragma once

namespace Vandrel::Board {

// Lets templates name the classes of boards, tiles and pawns, and provides what the whole program knows of them.
void RegisterBoardViews();

}  // namespace Vandrel::Board
