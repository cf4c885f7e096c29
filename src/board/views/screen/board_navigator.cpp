#include "views/screen/board_navigator.h"

#include "board/player.h"
#include "engine/scene.h"

namespace Vandrel::Board {

void BoardNavigator::NavigateToGameplayView() {
    if (!_gameplay) _gameplay = Instantiate(_gameplayView, Object())->InChildren<GameplayView>(true);
    _gameplay->Object()->SetActive(true);
    _gameplay->OnLoad();
    _gameplay->OnStart();
}

// The player stands at the start of the next board already.
Observable<Unit> BoardNavigator::NavigateToFinishMap() {
    return Observable<Unit>::Defer([self = Ref<BoardNavigator>(this)] {
        const Maybe<BoardDefinition> next = ServiceProvider::BoardService()->GetBoard(ServiceProvider::PlayerGateway()->Get().MapId());
        if (!next) return Observable<Unit>::Return({});
        if (!self->_boardFinish) self->_boardFinish = Instantiate(self->_boardFinishView, self->Object())->InChildren<BoardFinishView>(true);
        const int before = ServiceProvider::BoardService()->GetPreviousLevelAmount(next->Id);
        return self->_boardFinish->Show(next.Value(), before + 1, before + next->LevelsAmount);
    });
}

}  // namespace Vandrel::Board
