#include "play/feedback.h"

#include "backend/game_settings.h"
#include "backend/player_prefs.h"
#include "data/missions_service.h"
#include "foundation/event.h"
#include "missions/switches.h"
#include "modes/temple_trial.h"
#include "play/claim.h"
#include "screen/toast.h"

namespace Vandrel::Missions {
namespace {

std::string KeyOf(const WQOMission& mission) { return "mission_progress_" + mission.Id; }

bool PaysWheel(const WQOMission& mission) {
    return std::any_of(mission.Rewards.begin(), mission.Rewards.end(), [](const auto& reward) { return reward.first.starts_with("roulette"); });
}

}  // namespace

WQOMission SeenProgress::Since(WQOMission mission) const {
    mission.PreviousProgress = std::min(_prefs->GetInt(KeyOf(mission), 0), mission.CurrentProgress);
    return mission;
}
void SeenProgress::Remember(const WQOMission& mission) {
    if (mission.CurrentProgress > 0) _prefs->Set(KeyOf(mission), mission.CurrentProgress);
    else Forget(mission);  // most of those that nobody begins are exchanged and never heard of again
}
void SeenProgress::Forget(const WQOMission& mission) { _prefs->Delete(KeyOf(mission)); }

Maybe<WQOMission> MissionFeedbackRepository::Get() {
    _told = int(_missions.size());
    return _missions.empty() ? Maybe<WQOMission>() : Maybe<WQOMission>(_missions.front());
}
void MissionFeedbackRepository::Set(const Maybe<WQOMission>& mission) {
    // The board tells the first one's wheel to the statistics.
    if (mission) _missions.insert(PaysWheel(*mission) ? _missions.begin() + _told : _missions.end(), *mission);
}
void MissionFeedbackRepository::Reset() { _missions.erase(_missions.begin(), _missions.begin() + std::exchange(_told, 0)); }

void ClassicMissionsFeedback::ShowFeedback(const WQOMission& mission) {
    std::vector<WQOMission> missions = _pending->ToShow();
    if (missions.empty()) missions.push_back(mission);
    std::vector<std::shared_ptr<Shell::FeedbackPresenter>> cards;
    for (const WQOMission& one : missions) cards.push_back(std::make_shared<MissionsFeedbackPresenter>(one));
    _banner->ShowFeedback(cards);
}

void ClassicMissionsFeedback::SetActive(bool active) {
    if (active) _banner->Enable(Shell::FeatureId::ClassicMissions);
    else _banner->Disable(Shell::FeatureId::ClassicMissions);
    _activity.OnNext(active);
}

InGameNotificationMissionsListener::InGameNotificationMissionsListener(Parts parts) : _parts(std::move(parts)) {
    _parts.Feedback->ObserveActivity()
        .Where([this](bool active) { return active && Switches::Missions(*_parts.Settings); })
        .SelectMany([this] { return _parts.Missions->GetDeepCopyMissions().OrLog(); })
        .Subscribe(_life, [this](const WQOMission& mission) {
            ShowFeedbackIfNeeded(_parts.Seen->Since(mission));
            _parts.Seen->Remember(mission);
        });
    EventsProvider::On<MissionClaimedEvent>().Subscribe(_life, [this](const std::shared_ptr<const MissionClaimedEvent>& event) {
        _parts.Seen->Forget(event->Mission);
        if (_claimed.erase(event->Mission.Id) > 0) _parts.Pending->Set(event->Mission);
    });
    EventsProvider::On<Modes::TempleTrial::TempleTrialLobbyOpenedEvent>().Subscribe(_life, [this] { _parts.Feedback->SetActive(true); });
    EventsProvider::On<Modes::TempleTrial::TempleTrialExitEvent>().Subscribe(_life, [this] { _parts.Feedback->SetActive(false); });
}

// What was completed before the player last looked at it waits for a tap there.
void InGameNotificationMissionsListener::ShowFeedbackIfNeeded(const WQOMission& mission) {
    if (mission.PreviousProgress >= mission.CurrentProgress || mission.Status != WQOMissionStatus::COMPLETED) return;
    _claimed.insert(mission.Id);
    _parts.Claim->Execute(mission)
        .Catch<ClaimRefused>([this, id = mission.Id](const ClaimRefused& refused) {
            _claimed.erase(id);
            return Observable<Unit>::Throw(refused);
        })
        .OrLog()
        .Subscribe(_life);
}

}  // namespace Vandrel::Missions
