#include "wiring.h"

#include "foundation/wiring.h"
#include "missions/feedback.h"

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

const Neutral missions([] {
    Fallback<NoMission>(RepositoryProvider::MissionFeedbackRepository);
    Fallback<NoMissionFeedback>(ServiceProvider::GetClassicMissionFeedback);
    Fallback<Subject<Unit>>(ServiceProvider::OnMissionFeedbackCompleted);
    Fallback<NoTopicMissions>(ServiceProvider::GetCollectibleTopicQuestionAnswerEventListener);
});

}  // namespace
}  // namespace Vandrel
