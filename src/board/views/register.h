#pragma once

namespace Vandrel::Board {

// The parts of RegisterBoardViews.
void RegisterPawnAndCamera();
void RegisterTiles();
void RegisterBoardWidgets();
void RegisterBoardScreen();

}  // namespace Vandrel::Board
