#pragma once

#include "screen/claim.h"
#include "screen/details.h"
#include "screen/ranking.h"
#include "shell/view.h"
#include "ui/widgets.h"

namespace Vandrel::Leagues {

class LeaderBoardsPresenter;

// The leagues' tab: the table, and over it, each when it is wanted, what trophies are won with, what the leagues pay, and how
// the last season ended.
class LeaderBoardsView final : public Shell::UnityView {
public:
    void Provide(std::shared_ptr<LeaderBoardsPresenter> presenter);

    void ShowRanking(const Platform::UserLeague& league, const std::string& userId);
    void ShowWaiting();
    void CountDown(const Maybe<TimeSpan>& left) {  // nothing: no season runs
        _time->SetActive(left.HasValue());
        if (left) _timer->Begin(left->TotalSeconds());
    }
    void ShowClaim(const Platform::UserLeague& league, const std::string& userId);
    void HideClaim() { _claim->Hide(); }
    bool IsClaimShown() const { return _claim->IsShown(); }
    void LetCollect(bool on) { _claim->LetCollect(on); }
    void OfferLater() { _claim->OfferLater(); }
    void ShowDetails(const Platform::Season& season, const Platform::UserLeague& standing, const std::string& userId);
    void ShowRankingHelp(const std::vector<Platform::ScoreEvent>& events, const Platform::UserLeague& league) { _help->Show(events, league); }

protected:
    void DidAppear() override;
    void WillDisappear() override { HidePanels(); }

private:
    void HidePanels();

    Ref<SceneObject> _time = Field("time", &_time);
    Ref<Ui::ICountdownWidget> _timer = Field("timer", &_timer);  // in it
    Ref<PlatformCurrentLeagueRankingWidget> _ranking = Field("ranking", &_ranking);
    Ref<KvrCollectRewardsWidget> _claim = Field("claim", &_claim);
    Ref<PlatformLeaguesDetailsWidget> _details = Field("details", &_details);
    Ref<PlatformScoreEventsWidget> _help = Field("help", &_help);
    Ref<Button> _showLeagueDetails = Field("showDetails", &_showLeagueDetails);
    Ref<Button> _showLeagueHelp = Field("showHelp", &_showLeagueHelp);

    std::shared_ptr<LeaderBoardsPresenter> _presenter;
    bool _hasRisen = false;  // the table, since the tab was opened
};

}  // namespace Vandrel::Leagues
