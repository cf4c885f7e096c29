#pragma once

namespace Vandrel::Board {

void RegisterBoardLogic();  // what the board's logic provides to others; called by its wiring

}  // namespace Vandrel::Board
