#include "views/screen/board_navigator.h"

#include "engine/scene.h"

namespace Vandrel::Board {

void BoardNavigator::NavigateToGameplayView() {
    if (!_gameplay) _gameplay = Instantiate(_gameplayView, Object())->InChildren<GameplayView>(true);
    _gameplay->Object()->SetActive(true);
    _gameplay->OnLoad();
    _gameplay->OnStart();
}

Observable<Unit> BoardNavigator::NavigateToFinishMap() { return Observable<Unit>::Return({}); }

}  // namespace Vandrel::Board
