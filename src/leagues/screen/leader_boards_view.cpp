#include "screen/leader_boards_view.h"

#include "screen/leader_boards_presenter.h"

namespace Vandrel::Leagues {

void LeaderBoardsView::Provide(std::shared_ptr<LeaderBoardsPresenter> presenter) { _presenter = std::move(presenter); }

void LeaderBoardsView::DidAppear() {
    if (!_presenter) return;
    _hasRisen = false;
    const auto bind = [this](const Ref<Button>& button, void (LeaderBoardsPresenter::*answer)()) {
        button->Clicked().Subscribe(Appearance(), [presenter = _presenter, answer] { (presenter.get()->*answer)(); });
    };
    bind(_showLeagueDetails, &LeaderBoardsPresenter::ShowLeagueDetails);
    bind(_showLeagueHelp, &LeaderBoardsPresenter::PresentLeagueRankingHelp);
    _claim->OnCollecting().Subscribe(Appearance(), [presenter = _presenter] { presenter->Collect(); });
    _presenter->OnAppear();
}

void LeaderBoardsView::HidePanels() {
    _claim->Hide();
    _details->Hide();
    _help->Hide();
}

void LeaderBoardsView::ShowRanking(const Platform::UserLeague& league, const std::string& userId) {
    _ranking->Show(league, userId);
    if (!std::exchange(_hasRisen, true)) _ranking->Appear();
}

void LeaderBoardsView::ShowWaiting() {
    _hasRisen = false;
    _ranking->ShowWaiting();
}

void LeaderBoardsView::ShowClaim(const Platform::UserLeague& league, const std::string& userId) {
    HidePanels();
    _claim->ShowClaim(league, userId);
}

void LeaderBoardsView::ShowDetails(const Platform::Season& season, const Platform::UserLeague& standing, const std::string& userId) {
    _details->Show(season, standing, userId);
}

}  // namespace Vandrel::Leagues
