#pragma once

namespace Vandrel::Board {

// The parts of RegisterBoardViews.
void RegisterPawnAndCamera();
void RegisterTiles();
void RegisterBoardWidgets();

}  // namespace Vandrel::Board
