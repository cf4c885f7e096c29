#include "views/screen/board_navigator.h"

#include "backend/accessors.h"
#include "backend/game_settings.h"
#include "board/player.h"
#include "board/tracker.h"
#include "engine/scene.h"
#include "leagues/current_league.h"
#include "leagues/switches.h"
#include "users/session_manager.h"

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
    const bool isInLeague = Switches::Leagues(*ServiceProvider::GameSettings()) &&
                            ActionsProvider::GetCurrentUserLeague()->Execute(Users::SessionManager::Default()->UserId());
    return isInLeague ? Get(_rankingLeagueEnding, _rankingLeagueEndingView)->Show() : Observable<Unit>::Return({});
}

// The player stands at the start of the next board already, or still on this one: the last there is.
Observable<Unit> BoardNavigator::NavigateToFinishBoardPopUp() {
    const std::shared_ptr<IBoardService> boards = ServiceProvider::BoardService();
    const std::string boardId = ServiceProvider::PlayerGateway()->Get().MapId();
    const Maybe<BoardDefinition> board = boards->GetBoard(boardId);
    if (!board || boardId == ServiceProvider::GameplayTracker()->GetBoardId()) return _gameplay->ShowLastLevelPopUp();
    const int before = boards->GetPreviousLevelAmount(board->Id);
    const NextBoard next{board.Value(), before + 1, before + board->LevelsAmount};
    if (ServiceProvider::GameSettings()->GetBool("use_board_finish_animation", false) &&
        Get(_boardFinishAnimations, _boardFinishAnimationsView)->HasAnimationFor(board->BoardNumber)) {
        return _boardFinishAnimations->Show(next);
    }
    return Get(_boardFinish, _boardFinishView)->Show(next);
}

}  // namespace Vandrel::Board
