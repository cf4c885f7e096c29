#include "views/tiles/simple_tiles.h"

#include "foundation/animator_extensions.h"
#include "foundation/easings.h"
#include "foundation/event.h"
#include "foundation/tween.h"
#include "streams/subject.h"

namespace Vandrel::Board {

void BoardStory::Tell(std::function<void()> onEnd) const {
    if (Slides) Slides->Initialize(std::move(onEnd), NotifyEvent, BoardId, BoardNumber);
    else onEnd();
}

void StartTileFeedbackMain::SetFirstTimeAtLevelAnimation() {
    if (_animator) _animator->SetTrigger("firstTimeAtLevel");
    _player->SetVisible(false);
}

Observable<Unit> StartTileFeedbackMain::Execute() {
    return StartAnimation().CombineLatest(_player->ShowStart(), [](Unit, Unit) { return Unit(); });
}

Observable<Unit> StartTileFeedbackMain::StartAnimation() {
    if (!_animator) return Observable<Unit>::Return({});
    ReplaySubject<Unit> shown(1);
    SetTriggerAndAwaitCompletion(_animator, "start", "StartTileFeedback").Subscribe(_disposables, [this, shown] {
        _story.Tell([player = _player, shown] {
            player->SetVisible(true);
            shown.OnNext();
            shown.OnCompleted();
        });
    });
    return shown;
}

void StartTileView::Initialize(const Ref<ITileMovementBehaviour>& movement, std::shared_ptr<IStartOutcomeResolver> outcome,
                               const Ref<IPlayerView>& player, BoardStory story) {
    _movement = movement;
    _outcome = std::move(outcome);
    _startTileFeedback->Initialize(player, std::move(story));
}

Observable<Trivia::LevelResult> StartTileView::Play() {
    return _outcome->Execute().Select([] { return SuccessResult(); });
}

void TileAlphaUpdater::Execute(int tileIndex, const Ref<ITileAlphaUpdateable>& tile, int playerPosition) {
    if (!tile) return;
    const int ahead = tileIndex - playerPosition;
    const float alpha = ahead < 0 || ahead > 13 ? 0 : ahead <= 6 ? 1 : 1 - 0.12f * float(ahead - 5);
    RxTween::Make(tile->GetAlpha(), alpha, 0.15f, Easings::Linear).Subscribe(tile, [tile](float value) { tile->SetAlpha(value); });
}

void TileColorUpdater::Execute(int tileIndex, const Ref<ITileColorUpdateable>& tile, int playerPosition) {
    if (!tile) return;
    if (tileIndex < playerPosition) tile->SetVisitedColor();
    else tile->SetAvailableColor();
}

}  // namespace Vandrel::Board
