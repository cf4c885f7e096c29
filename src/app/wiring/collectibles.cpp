#include "backend/accessors.h"
#include "backend/game_settings.h"
#include "backend/player_identity.h"
#include "collectibles/items.h"
#include "collectibles/register.h"
#include "collectibles/switches.h"
#include "collectibles/topics.h"
#include "commands.h"
#include "engine/tour.h"
#include "shell/parts.h"
#include "trivia/topics.h"
#include "wiring.h"

using namespace Vandrel;

namespace {

Observable<Unit> LoadTopics() {
    if (!Switches::Topics(*ServiceProvider::GameSettings())) return Observable<Unit>::Return({});
    ServiceProvider::TopicsConfigurationStrategyProvider()->Get();  // their looks may come from afar, too
    return ServiceProvider::GetTopicsService()->Initialize();
}

// What the player wears and has won: the first board shows it.
Observable<Unit> LoadPieces() {
    if (!Switches::Collectibles(*ServiceProvider::GameSettings())) return Observable<Unit>::Return({});
    const std::string user = ServiceProvider::PlayerIdentity()->UserId();
    const auto items = ServiceProvider::CollectibleService();
    return WhenAllEnded(items->GetEquippedItem(Collectibles::CollectibleTypes::Pawn, user).AsUnit(), items->GetAvailableItems(user).AsUnit());
}

bool PickFreeTopic() { return Tour::Tap("TopicSelection/First/Card"); }

const Wiring collectibles("collectibles", [] {
    Collectibles::RegisterCollectibles();
    Shell::AddSyncStage(Shell::SyncTime::Progress, {"topics", LoadTopics});
    Shell::AddSyncStage(Shell::SyncTime::Progress, {"album", LoadPieces});
    AddWayOn(PickFreeTopic);
    AddWayOut(PickFreeTopic);
});

}  // namespace
