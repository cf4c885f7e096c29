#include "adapters/board_gateways.h"
#include "backend/accessors.h"
#include "backend/game_settings.h"
#include "board/player.h"
#include "board/stars.h"
#include "board/tracker.h"
#include "economy/lives.h"
#include "economy/user_resources.h"
#include "foundation/wiring.h"
#include "hex/paywall.h"
#include "wiring.h"

namespace Vandrel {
namespace {

// How the board reaches coins, lives, stars and switches.
const Wiring gameplay("gameplay", [] {
    using namespace Gameplay;
    using namespace std;
    Singleton<FlowUserResourceAdapter>(ServiceProvider::GetFlowUserResourceGateway, [] {
        return make_shared<FlowUserResourceAdapter>(ServiceProvider::UserResources(), ActionsProvider::HasInfiniteLives(),
                                                    ServiceProvider::UserPlayerPrefs());
    });
    Singleton<ValidateLivesAdapter>(ServiceProvider::ProvideValidateLives, [] {
        return make_shared<ValidateLivesAdapter>(ServiceProvider::TryToPurchaseLives(), ServiceProvider::WinLevelService());
    });
    Singleton<GameplayFeatureCheckerAdapter>(ServiceProvider::GameplayFeatureCheckerGateway,
                                             [] { return make_shared<GameplayFeatureCheckerAdapter>(ServiceProvider::GameSettings()); });
    Singleton<FlowCoreGameplayAdapter>(ServiceProvider::FlowCoreGameplayGateway, [] {
        return make_shared<FlowCoreGameplayAdapter>(ServiceProvider::PlayerGateway(), ServiceProvider::LevelStarsService(),
                                                    RepositoryProvider::LevelTimesPlayedRepository());
    });
    Singleton<FlowPaywallAdapter>(ServiceProvider::FlowPaywallGateway, [] {
        return make_shared<FlowPaywallAdapter>(ServiceProvider::PaywallService(), ServiceProvider::PlayerGateway());
    });
});

}  // namespace
}  // namespace Vandrel
