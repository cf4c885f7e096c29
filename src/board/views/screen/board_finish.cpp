#include "views/screen/board_finish.h"

#include "audio/audio.h"
#include "audio/clip_names.h"
#include "board/game_events.h"
#include "engine/scene.h"
#include "texts/translator.h"

namespace Vandrel::Board {

void BoardFinishPresenter::OnStart(int boardNumber) {
    _closed = Subject<Unit>();
    Audio::PlaySfx(Audio::ClipNames::WIN_MAP_SFX);
    EventsProvider::NotifyEvent()->Execute(GameEventProvider::BoardUnlockWith(std::to_string(boardNumber)));
}

void BoardFinishPresenter::OnContinueClicked() {
    const Subject<Unit> closed = _closed;  // whoever hears it may show the next end at once
    closed.OnNext(Unit());
    closed.OnCompleted();
}

Observable<Unit> BoardFinishView::Show(const NextBoard& next) {
    Object()->SetActive(true);
    _presenter.OnStart(next.Board.BoardNumber);
    _titleText->SetValue(Translation::Translate(next.Board.BoardNameTid));
    _levelsText->RefreshByPosition({std::to_string(next.FirstLevel), std::to_string(next.LastLevel)});
    _imageContainer->DestroyChildren();
    Instantiate(_decorations->GetBoardFinishImage(next.Board.Id), _imageContainer);
    _shown.Clear();
    _continueButton->SetEnabled(false);
    _animator->WaitPlayed("Show")
        .Do([this] { _continueButton->SetEnabled(true); })
        .ContinueWith(_continueButton->Clicked().Take(1))
        .SelectMany([this] {
            _animator->SetTrigger("hide");
            return _animator->WaitPlayed("Hide");
        })
        .SelectMany([this] {
            _presenter.OnContinueClicked();  // which puts the next board beneath
            return _animator->WaitPlayed("Gone");
        })
        .Subscribe(_shown, [this] { Object()->SetActive(false); });
    return _presenter.OnClose();
}

bool BoardFinishAnimationsView::HasAnimationFor(int boardNumber) const {
    return std::find(_mapNumbers.begin(), _mapNumbers.end(), boardNumber) != _mapNumbers.end();
}

Observable<Unit> BoardFinishAnimationsView::Show(const NextBoard& next) {
    Object()->SetActive(true);
    _presenter.OnStart(next.Board.BoardNumber);
    const std::size_t at = std::size_t(std::find(_mapNumbers.begin(), _mapNumbers.end(), next.Board.BoardNumber) - _mapNumbers.begin());
    _container->DestroyChildren();
    _shown.Clear();
    Instantiate(_animations.at(at), _container)->InChildren<Button>(true)->Clicked().Take(1).Subscribe(_shown, [this] {
        Object()->SetActive(false);
        _presenter.OnContinueClicked();
    });
    return _presenter.OnClose();
}

void BoardFinishAnimationsView::OnDisabled() {
    _shown.Clear();
    _container->DestroyChildren();
}

Observable<Unit> GeneralResultView::Show() {
    _popup->Show();
    _closeButton->SetInteractable(true);
    ShowSimpleStatics();
    ShowRanking();
    return _closeButton->Clicked().Take(1).SelectMany([this] { return Close(); }).BoundTo(*this);
}

Observable<Unit> GeneralResultView::Close() {
    _closeButton->SetInteractable(false);
    return _popup->Close();
}

}  // namespace Vandrel::Board
