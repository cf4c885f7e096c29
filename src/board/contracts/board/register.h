#pragma once

// Both halves of the board, for its wiring.
namespace Vandrel::Board {

void RegisterBoardLogic();  // what the board's logic provides to others
void RegisterBoardViews();  // the classes of boards, tiles and pawns that templates name, and what the whole program knows of them

}  // namespace Vandrel::Board
