#include "backend/accessors.h"
#include "backend/feature.h"
#include "collectibles/register.h"
#include "collectibles/topics.h"
#include "commands.h"
#include "engine/tour.h"
#include "shell/parts.h"
#include "wiring.h"

using namespace Vandrel;

namespace {

Observable<Unit> LoadTopics() {
    return ServiceProvider::Feature()->IsTopicsEnabled() ? ServiceProvider::GetTopicsService()->Initialize() : Observable<Unit>::Return({});
}

bool PickFreeTopic() { return Tour::Tap("TopicSelection/First/Card"); }

const Wiring collectibles("collectibles", [] {
    Collectibles::RegisterCollectibles();
    Shell::AddSyncStage(Shell::SyncTime::Progress, {"topics", LoadTopics});
    AddWayOn(PickFreeTopic);
    AddWayOut(PickFreeTopic);
});

}  // namespace
