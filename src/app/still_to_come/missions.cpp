#include "wiring.h"

#include "foundation/wiring.h"
#include "missions/feedback.h"
#include "missions/slots.h"

namespace Vandrel {
namespace {

// Missions: none is ever completed.
struct NoMission final : Missions::IMissionFeedbackRepository {
    Maybe<Missions::WQOMission> Get() override { return Nothing; }
    void Set(const Maybe<Missions::WQOMission>&) override {}
    void Reset() override {}
};
struct NoMissionFeedback final : Missions::IClassicMissionsFeedback {
    void ShowFeedback(const Missions::WQOMission&) override { ServiceProvider::OnMissionFeedbackCompleted()->OnNext(); }
    void SetActive(bool) override {}
};
struct NoTopicMissions final : Missions::ITopicQuestionAnswerEventListener {
    void StartListening() override {}
    void StopListening() override {}
};
struct NoSlots final : Missions::IGetMissionSlotsService {
    Observable<std::vector<Missions::WQOMissionSlot>> GetSlots() override { return Observable<std::vector<Missions::WQOMissionSlot>>::Return({}); }
    Observable<Missions::WQOMission> GetDeepCopyMissions() override { return Observable<Missions::WQOMission>::Empty(); }
};

const Neutral missions([] {
    Fallback<NoMission>(RepositoryProvider::MissionFeedbackRepository);
    Fallback<NoMissionFeedback>(ServiceProvider::GetClassicMissionFeedback);
    Fallback<Subject<Unit>>(ServiceProvider::OnMissionFeedbackCompleted);
    Fallback<NoTopicMissions>(ServiceProvider::GetCollectibleTopicQuestionAnswerEventListener);
    Fallback<NoSlots>(ServiceProvider::GetMissionSlotsService);
    Fallback<Property<int>>(ServiceProvider::MissionsToCollect);
});

}  // namespace
}  // namespace Vandrel
