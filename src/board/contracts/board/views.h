#pragma once

namespace Vandrel::Board {

// Lets templates name the classes of boards, tiles and pawns.
void RegisterBoardViews();

}  // namespace Vandrel::Board
