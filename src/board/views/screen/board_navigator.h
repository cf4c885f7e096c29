#pragma once

#include "board/cartridge.h"
#include "views/screen/board_finish.h"
#include "views/screen/gameplay_screen.h"

namespace Vandrel::Board {

// The board's own few screens, each made when it is first needed and kept inactive in between.
class BoardNavigator final : public Component, public IBoardNavigator {
public:
    void NavigateToGameplayView() override;
    Observable<Unit> NavigateToFinishMap() override;

private:
    TemplateRef _gameplayView = Field("gameplay", &_gameplayView);
    TemplateRef _boardFinishView = Field("boardFinish", &_boardFinishView);
    Ref<GameplayView> _gameplay;
    Ref<BoardFinishView> _boardFinish;
};

}  // namespace Vandrel::Board
