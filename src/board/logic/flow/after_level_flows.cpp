#include "logic/flow/after_level_flows.h"

#include "analytics/event_catalogue.h"

namespace Vandrel::Board {

Observable<Unit> InterstitialFlow::Proceed(std::shared_ptr<const InterstitialShownEvent> eventToEmit) {
    return Done(_adsProvider->ShowInterstitial())
        .Do([this, eventToEmit] {
            _audio->PlayDashboardMusic();  // the advertisement may have silenced it
            Pass(eventToEmit);
        })
        .BoundTo(_life);
}

Observable<Unit> AppRaterFlow::ShowOrProceed() {
    _appRater->RegisterWinLevelEvent();
    return AnswerOr(_appRater->ShowPreRater(), false)
        .Do([this](bool shown) {
            if (shown) Emit<AppRaterShown>();
            else Emit<AppRaterNotShown>();
        })
        .AsUnit()
        .BoundTo(_life);
}

Observable<Unit> EarnTrophyFlow::ShowOrProceed() {
    return Done(_showEarnedTrophies->Execute()).Do([this] { Emit<TrophyFlowFinished>(); }).BoundTo(_life);
}

void MissionFlow::ShowOrProceed() {
    if (const Maybe<Missions::WQOMission> mission = _pending->Get()) {
        NotifyRoulettesWonFrom(mission->Rewards);
        _feedback->ShowFeedback(*mission);
        _pending->Reset();
    }
    Emit<MissionShown>();
}

void MissionFlow::NotifyRoulettesWonFrom(const std::map<std::string, int>& rewards) {
    for (const auto& [reward, amount] : rewards) {
        if (reward.find("roulette") == std::string::npos) continue;
        _notifyEvent->Execute(
            Analytics::GameplayEventsProvider::RouletteWon(reward.substr(reward.rfind('-') + 1), _player->Get().Level, SourceMissions));
    }
}

}  // namespace Vandrel::Board
