#include "wiring.h"

#include "foundation/wiring.h"
#include "missions/feedback.h"

namespace Vandrel {
namespace {

// Missions about a topic: there are none.
struct NoTopicMissions final : Missions::ITopicQuestionAnswerEventListener {
    void StartListening() override {}
    void StopListening() override {}
};

const Neutral missions([] { Fallback<NoTopicMissions>(ServiceProvider::GetCollectibleTopicQuestionAnswerEventListener); });

}  // namespace
}  // namespace Vandrel
