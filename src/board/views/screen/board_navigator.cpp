#include "views/screen/board_navigator.h"

#include "ads/ads_provider.h"
#include "backend/game_settings.h"
#include "board/player.h"
#include "board/tracker.h"
#include "engine/scene.h"

namespace Vandrel::Board {

template <class View>
Ref<View> BoardNavigator::Get(Ref<View>& instance, const TemplateRef& from) {
    if (!instance) instance = Instantiate(from, Object())->template InChildren<View>(true);
    return instance;
}

void BoardNavigator::NavigateToGameplayView() {
    Get(_gameplay, _gameplayView)->Object()->SetActive(true);
    _gameplay->OnLoad();
    _gameplay->OnStart();
}

Observable<Unit> BoardNavigator::NavigateToFinishMap() {
    return Observable<Unit>::Defer([self = Ref<BoardNavigator>(this)] {
        return self->NavigateToRankingLeagueEnding().ContinueWith([self] { return self->NavigateToFinishBoardPopUp(); });
    });
}

Observable<Unit> BoardNavigator::NavigateToRankingLeagueEnding() {
    return _parts.IsInLeague() ? Get(_rankingLeagueEnding, _rankingLeagueEndingView)->Show() : Observable<Unit>::Return({});
}

// The player stands at the start of the next board already, or still on this one: the last there is.
Observable<Unit> BoardNavigator::NavigateToFinishBoardPopUp() {
    const std::string boardId = _parts.Player->Get().MapId();
    const Maybe<BoardDefinition> board = _parts.Boards->GetBoard(boardId);
    if (!board || boardId == _parts.Tracker->GetBoardId()) return _gameplay->ShowLastLevelPopUp();
    const int before = _parts.Boards->GetPreviousLevelAmount(board->Id);
    const NextBoard next{board.Value(), before + 1, before + board->LevelsAmount};
    const bool isAnimated = _parts.Settings->GetBool("use_board_finish_animation", false) &&
                            Get(_boardFinishAnimations, _boardFinishAnimationsView)->HasAnimationFor(board->BoardNumber);
    return (isAnimated ? _boardFinishAnimations->Show(next) : Get(_boardFinish, _boardFinishView)->Show(next)).Do([ads = _parts.Ads] {
        ads->Hide(Ads::AdsSpaceId::DashboardBanner);
    });
}

}  // namespace Vandrel::Board
