#include "topics/topic_missions.h"

#include "analytics/event_tagger.h"
#include "analytics/user_properties.h"
#include "backend/game_settings.h"
#include "collectibles/items.h"
#include "collectibles/switches.h"
#include "data/missions_service.h"
#include "foundation/collections.h"
#include "missions/switches.h"
#include "play/claim.h"
#include "shell/error_popup.h"

namespace Vandrel::Missions {

using Missions = std::vector<TopicMission>;

TopicMission::TopicMission(WQOMission mission) : Mission(std::move(mission)) {
    const auto topic = Mission.RequiredEventParameters.find("topic");
    if (topic != Mission.RequiredEventParameters.end()) Topic = topic->second;
    if (Mission.Rewards.empty()) return;
    const int piece = IndexOf(Mission.Rewards, [](const auto& reward) { return Collectibles::Exists(reward.first); });
    RewardId = Mission.Rewards[std::size_t(std::max(piece, 0))].first;
}

bool TopicMission::PaysPiece() const { return Collectibles::Exists(RewardId); }

void TopicMission::IncrementProgress() {
    Mission.PreviousProgress = Mission.CurrentProgress;
    Mission.CurrentProgress = std::min(Mission.CurrentProgress + 1, Mission.RequiredEvents);
}

std::string TopicMission::Kind() const {
    for (const char* kind : {"pawn", "frame"})
        if (RewardId.starts_with(kind)) return kind;
    return "unknown";
}

Observable<Unit> TopicMissions::Load() { return GetAll().AsUnit(); }

Missions TopicMissions::Of(const std::vector<WQOMissionSlot>& slots) {
    Missions missions;
    for (const WQOMissionSlot& slot : slots)
        if (slot.Mission && !slot.Mission->Rewards.empty()) missions.emplace_back(*slot.Mission);
    return missions;
}

Observable<Missions> TopicMissions::GetAll() {
    return Observable<std::vector<WQOMissionSlot>>::Defer([this] {
               const std::string featureId = Switches::TopicMissionsId(*_parts.Settings);
               if (!Switches::Collectibles(*_parts.Settings) || !Switches::Missions(*_parts.Settings) || featureId.empty())
                   return Observable<std::vector<WQOMissionSlot>>::Return({});
               return _parts.Missions->GetSlots(featureId);
           })
        .Select(Of)
        .BoundTo(_life);
}

Observable<Missions> TopicMissions::GetSlotsWithProgress() {
    return GetAll()
        .Catch([this](const std::exception&) {
            _parts.ErrorPopup->OpenGenericInAppErrorPopUp(std::current_exception(), "topic_missions");
            return Observable<Missions>::Return(Of(_parts.Missions->Known(Switches::TopicMissionsId(*_parts.Settings))));
        })
        .Select([this](Missions missions) {
            TellStarted(missions);
            std::erase_if(missions, [](const TopicMission& mission) { return !mission.IsInProgress(); });
            return missions;
        })
        .BoundTo(_life);
}

Observable<int> TopicMissions::GetCompletedQuantity() {
    return GetAll().Select([](const Missions& missions) {
        return int(std::count_if(missions.begin(), missions.end(), [](const TopicMission& mission) { return mission.IsUnlocked(); }));
    });
}

Observable<Unit> TopicMissions::ClaimRewards(const TopicMission& mission) { return _parts.Claim->Execute(mission.Mission); }

void TopicMissions::TellStarted(const Missions& missions) {
    const auto started = std::count_if(missions.begin(), missions.end(), [](const TopicMission& mission) { return mission.IsInProgress(); });
    _parts.Tagger->SetUserProperty(Analytics::UserPropertyKeys::ACTIVE_TOPIC_MISSIONS, int(started));
}

}  // namespace Vandrel::Missions
