#include "views/tiles/finish_tile.h"

#include "foundation/animator_extensions.h"
#include "foundation/event.h"
#include "streams/subject.h"

namespace Vandrel::Board {

void FinishTileFeedbackMain::Initialize(const Ref<IPlayerView>& player, const Ref<Ui::INarrativeSlidesView>& slides,
                                        std::shared_ptr<INotifyEvent> notifyEvent, const std::string& boardId, int boardNumber) {
    FinishTileFeedbackBase::Initialize(player);
    _slides = slides;
    _notifyEvent = std::move(notifyEvent);
    _boardId = boardId;
    _boardNumber = boardNumber;
}

Observable<Unit> FinishTileFeedbackMain::Execute(bool) {
    return FinishAnimation().CombineLatest(_playerView->ShowCelebration(), [](Unit, Unit) { return Unit(); });
}

// Begins at once, whoever listens.
Observable<Unit> FinishTileFeedbackMain::FinishAnimation() {
    if (!_animator) return Observable<Unit>::Return({});
    ReplaySubject<Unit> shown(1);
    SetTriggerAndAwaitCompletion(_animator, "finish", "FinishTileFeedback").Subscribe(this, [this, shown] {
        const auto end = [shown] {
            shown.OnNext();
            shown.OnCompleted();
        };
        if (_slides) _slides->Initialize(end, _notifyEvent, _boardId, _boardNumber);
        else end();
    });
    return shown;
}

void FinishTileView::Initialize(const Ref<IPlayerView>& player, std::shared_ptr<IFinishOutcomeResolver> outcome,
                                const Ref<Ui::INarrativeSlidesView>& slides, std::shared_ptr<INotifyEvent> notifyEvent, const std::string& boardId,
                                int boardNumber) {
    _outcome = std::move(outcome);
    _finishTileFeedback->Initialize(player, slides, std::move(notifyEvent), boardId, boardNumber);
}

Observable<Trivia::LevelResult> FinishTileView::Play() {
    return _outcome->Execute().Select([] { return SuccessResult(); });
}

}  // namespace Vandrel::Board
