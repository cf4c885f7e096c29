#include "wiring.h"

#include "board/views.h"

static const Wiring boardViews("board views", [] { Vandrel::Board::RegisterBoardViews(); });
