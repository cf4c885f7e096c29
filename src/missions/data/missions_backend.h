#pragma once

#include "data/platform_mission.h"
#include "streams/lifetime.h"

namespace Vandrel {
class IWebClient;
class KeptRequests;
class PlatformServices;
struct KeptAnswer;
}  // namespace Vandrel

namespace Vandrel::Missions {

struct WQOMissionsSlotConfiguration {
    std::string Id;
    std::vector<std::string> Tags;  // of the missions that may lie in it
    void Fields(JsonFields& f) { f("slotId", Id)("tags", Tags); }
};
// What the game's backend says of one feature's missions.
struct MissionsFeatureConfiguration {
    struct Extra {
        std::vector<JsonValue> TidParameters;  // texts; a null among them keeps its place
        std::string GoAction;
        void Fields(JsonFields& f) { f("tidParameters", TidParameters)("goAction", GoAction); }
    };
    std::vector<WQOMissionsSlotConfiguration> MissionsSlotConfigurations;
    std::map<std::string, Extra> MissionConfigurations;  // by the missions' names
};

// All that missions ask the servers, and tell them. What the player has done is told by kept requests, one after the other.
class MissionsBackend {
public:
    static constexpr const char* Kind = "missions";  // of the kept requests

    struct Parts {
        std::shared_ptr<PlatformServices> Platform;
        std::shared_ptr<KeptRequests> Kept;
        std::function<std::string()> UserId;
    };
    explicit MissionsBackend(Parts parts) : _parts(std::move(parts)) {}

    Observable<MissionsFeatureConfiguration> GetConfiguration(const std::string& featureId) const;
    Observable<std::vector<Platform::Mission>> GetOrCreateMissionsInBatch(const std::vector<std::string>& tags) const;
    Observable<std::string> GetCompletedCustomMissions() const;

    void SendMissionEvent(const std::string& eventId, const std::map<std::string, std::string>& parameters) const;
    void Claim(const std::string& missionId) const;
    void SetCompletedMissions(const std::set<std::string>& missions) const;
    Observable<Unit> SendWhatIsLeft() const;  // an error where something couldn't be sent yet

    // The mission that such an answer is about; empty if it is about something else.
    static std::string ClaimedMission(const KeptAnswer& answer);

private:
    Parts _parts;
};

}  // namespace Vandrel::Missions
