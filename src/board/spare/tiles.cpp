#include "spare/tiles.h"

#include "foundation/animator_extensions.h"

namespace Vandrel::Board {

Observable<Unit> FinishTileFeedbackForest::Execute(bool win) {
    if (!_animator) return Observable<Unit>::Return({});
    if (!win) return SetTriggerAndAwaitCompletion(_animator, "restart", "ForestRestart");
    return SetTriggerAndAwaitCompletion(_animator, "win", "RouletteWin").Merge(_playerView->ShowCelebration()).TakeLast();
}

Observable<Unit> FinishTileFeedbackMaze::Execute(bool) {
    const Observable<Unit> maze = _animator ? SetTriggerAndAwaitCompletion(_animator, "win", "RouletteWin") : Observable<Unit>::Return({});
    return _playerView->ShowCelebration().Merge(maze);
}

Observable<Trivia::LevelResult> DecorationTileView::Play() {
    return _movement->Execute(_position, _position + 1).SelectMany([](const Ref<ITile>& next) { return next->Play(); });
}

}  // namespace Vandrel::Board
