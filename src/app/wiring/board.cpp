#include "wiring.h"

#include "board/register.h"

static const Wiring board("board", [] {
    Vandrel::Board::RegisterBoardViews();
    Vandrel::Board::RegisterBoardLogic();
});
