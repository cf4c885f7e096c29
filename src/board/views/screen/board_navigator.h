#pragma once

#include "board/cartridge.h"
#include "views/screen/board_finish.h"
#include "views/screen/gameplay_screen.h"

namespace Vandrel::Board {

struct BoardNavigatorParts {
    std::function<bool()> IsInLeague;
    std::shared_ptr<IBoardService> Boards;
    std::shared_ptr<IPlayerGateway> Player;
    std::shared_ptr<IGameplayTracker> Tracker;
    std::shared_ptr<IGameSettingsService> Settings;
    std::shared_ptr<Ads::IAdsProvider> Ads;
};

// The board's own few screens, each made when it is first needed and kept inactive in between.
class BoardNavigator final : public Component, public IBoardNavigator {
public:
    void Provide(BoardNavigatorParts parts) { _parts = std::move(parts); }
    void NavigateToGameplayView() override;
    // What the league says to the finished board, for those who are in one, then where the journey goes.
    Observable<Unit> NavigateToFinishMap() override;

private:
    Observable<Unit> NavigateToRankingLeagueEnding();
    Observable<Unit> NavigateToFinishBoardPopUp();
    template <class View>
    Ref<View> Get(Ref<View>& instance, const TemplateRef& from);

    TemplateRef _gameplayView = Field("gameplay", &_gameplayView);
    TemplateRef _boardFinishView = Field("boardFinish", &_boardFinishView);
    TemplateRef _boardFinishAnimationsView = Field("boardFinishAnimations", &_boardFinishAnimationsView);
    TemplateRef _rankingLeagueEndingView = Field("rankingLeagueEnding", &_rankingLeagueEndingView);
    BoardNavigatorParts _parts;
    Ref<GameplayView> _gameplay;
    Ref<BoardFinishView> _boardFinish;
    Ref<BoardFinishAnimationsView> _boardFinishAnimations;
    Ref<GeneralResultView> _rankingLeagueEnding;
};

}  // namespace Vandrel::Board
