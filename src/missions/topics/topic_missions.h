#pragma once

#include "missions/slots.h"
#include "streams/lifetime.h"

namespace Vandrel {
class IGameSettingsService;
namespace Analytics {
class IEventTagger;
}
namespace Shell {
class IErrorPopupProvider;
}
}  // namespace Vandrel

namespace Vandrel::Missions {

class ClaimMission;
class MissionsService;

// Right answers on one topic lead to a piece of the album.
struct TopicMission {
    explicit TopicMission(WQOMission mission);

    WQOMission Mission;
    std::string Topic;     // "dinosaurs"; some servers add its language: "dinosaurs_en"
    std::string RewardId;  // "pawn_fox", "frame_film": the first piece that it pays, or else whatever comes first

    bool PaysPiece() const;  // one that this game has a drawing of
    bool HasProgress() const { return Mission.PreviousProgress < Mission.CurrentProgress; }
    bool IsUnlocked() const { return Mission.CurrentProgress >= Mission.RequiredEvents; }
    bool IsInProgress() const { return Mission.CurrentProgress > 0; }
    int Missing() const { return Mission.RequiredEvents - Mission.CurrentProgress; }
    void IncrementProgress();
    std::string Kind() const;  // "pawn" or "frame"; for the statistics
};

class TopicMissions {
public:
    struct Parts {
        std::shared_ptr<MissionsService> Missions;
        std::shared_ptr<ClaimMission> Claim;
        std::shared_ptr<IGameSettingsService> Settings;
        std::shared_ptr<Analytics::IEventTagger> Tagger;
        std::shared_ptr<Shell::IErrorPopupProvider> ErrorPopup;
    };
    explicit TopicMissions(Parts parts) : _parts(std::move(parts)) {}

    Observable<Unit> Load();                                         // after the login
    Observable<std::vector<TopicMission>> GetAll();                  // none while nothing can be collected
    Observable<std::vector<TopicMission>> GetSlotsWithProgress();    // those that the player has begun; the last known ones after a failure, which is told
    Observable<int> GetCompletedQuantity();
    Observable<Unit> ClaimRewards(const TopicMission& mission);
    void TellStarted(const std::vector<TopicMission>& missions);     // to the statistics

private:
    static std::vector<TopicMission> Of(const std::vector<WQOMissionSlot>& slots);

    Parts _parts;
    Lifetime _life;
};

}  // namespace Vandrel::Missions
