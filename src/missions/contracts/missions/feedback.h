#pragma once

#include "foundation/accessor.h"
#include "streams/maybe.h"
#include "streams/subject.h"

namespace Vandrel::Missions {

enum class WQOMissionStatus { WAITING = 0, ACTIVE = 1, COMPLETED = 2, CLAIMED = 3, DISCARDED = 4 };

// By type: "coins", "medals", "roulette-Candy", "pawn_gull". In the server's order, each type once.
using MissionRewards = std::vector<std::pair<std::string, int>>;

struct WQOMission {
    std::string Id, Name, Title;
    std::vector<std::string> TitleParams;
    std::string Description;
    MissionRewards Rewards;
    int Cooldown = 0;
    bool IsDisposable = false;
    int CurrentProgress = 0, PreviousProgress = 0;
    std::string RequiredEventId;
    std::map<std::string, std::string> RequiredEventParameters;
    int RequiredEvents = 0;
    std::string GoActionId;
    WQOMissionStatus Status = WQOMissionStatus::WAITING;
    bool operator==(const WQOMission&) const = default;
};

// The mission that was completed last and not shown yet.
class IMissionFeedbackRepository {
public:
    virtual ~IMissionFeedbackRepository() = default;
    virtual Maybe<WQOMission> Get() = 0;
    virtual void Set(const Maybe<WQOMission>& mission) = 0;
    virtual void Reset() = 0;
};

class IClassicMissionsFeedback {
public:
    virtual ~IClassicMissionsFeedback() = default;
    virtual void ShowFeedback(const WQOMission& mission) = 0;  // where there is room for a banner; nobody waits for it
    virtual void SetActive(bool active) = 0;
};

// Counts answers to questions of a topic for the missions about it, once the player is through with the first steps.
class ITopicQuestionAnswerEventListener {
public:
    virtual ~ITopicQuestionAnswerEventListener() = default;
    virtual void StartListening() = 0;
    virtual void StopListening() = 0;
};

}  // namespace Vandrel::Missions

namespace Vandrel::RepositoryProvider {
inline constexpr Accessor<Missions::IMissionFeedbackRepository> MissionFeedbackRepository{"RepositoryProvider.MissionFeedbackRepository"};
}
namespace Vandrel::ServiceProvider {
inline constexpr Accessor<Missions::IClassicMissionsFeedback> GetClassicMissionFeedback{"ServiceProvider.GetClassicMissionFeedback"};
inline constexpr Accessor<Missions::ITopicQuestionAnswerEventListener> GetCollectibleTopicQuestionAnswerEventListener{
    "ServiceProvider.GetCollectibleTopicQuestionAnswerEventListener"};
}  // namespace Vandrel::ServiceProvider
