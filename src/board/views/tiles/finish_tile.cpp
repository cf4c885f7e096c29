#include "views/tiles/finish_tile.h"

#include "foundation/animator_extensions.h"
#include "foundation/event.h"
#include "streams/subject.h"

namespace Vandrel::Board {

Observable<Unit> FinishTileFeedbackMain::Execute(bool) {
    return FinishAnimation().CombineLatest(_playerView->ShowCelebration(), [](Unit, Unit) { return Unit(); });
}

// Begins at once, whoever listens.
Observable<Unit> FinishTileFeedbackMain::FinishAnimation() {
    if (!_animator) return Observable<Unit>::Return({});
    ReplaySubject<Unit> shown(1);
    SetTriggerAndAwaitCompletion(_animator, "finish", "FinishTileFeedback").Subscribe(this, [this, shown] {
        _story.Tell([shown] {
            shown.OnNext();
            shown.OnCompleted();
        });
    });
    return shown;
}

void FinishTileView::Initialize(const Ref<IPlayerView>& player, std::shared_ptr<IFinishOutcomeResolver> outcome, BoardStory story) {
    _outcome = std::move(outcome);
    _finishTileFeedback->Initialize(player, std::move(story));
}

Observable<Trivia::LevelResult> FinishTileView::Play() {
    return _outcome->Execute().Select([] { return SuccessResult(); });
}

}  // namespace Vandrel::Board
