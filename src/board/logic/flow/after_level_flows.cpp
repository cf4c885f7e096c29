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

MissionFlow::MissionFlow(Observable<Unit> onFeedbackCompleted, std::shared_ptr<Missions::IMissionFeedbackRepository> pending,
                         std::shared_ptr<Missions::IClassicMissionsFeedback> feedback, std::shared_ptr<IPlayerGateway> player,
                         std::shared_ptr<INotifyEvent> notifyEvent)
    : _pending(std::move(pending)), _feedback(std::move(feedback)), _player(std::move(player)), _notifyEvent(std::move(notifyEvent)) {
    onFeedbackCompleted.Subscribe(_life, [this] { FireMissionShown(); });
}

void MissionFlow::ShowOrProceed() {
    const Maybe<Missions::WQOMission> mission = _pending->Get();
    if (!mission) return FireMissionShown();
    NotifyRoulettesWonFrom(mission->Rewards);
    _feedback->ShowFeedback(*mission);
}

void MissionFlow::FireMissionShown() {
    _pending->Reset();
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
