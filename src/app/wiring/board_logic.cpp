#include "wiring.h"

#include "board/register.h"

static const Wiring boardLogic("board_logic", [] { Vandrel::Board::RegisterBoardLogic(); });
