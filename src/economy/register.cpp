#include "economy/register.h"

#include "analytics/economy_events.h"
#include "backend/accessors.h"
#include "backend/game_settings.h"
#include "backend/kept_requests.h"
#include "backend/platform_services.h"
#include "backend/player_identity.h"
#include "board/config.h"
#include "board/game_events.h"
#include "board/player.h"
#include "board/tile.h"
#include "board/tracker.h"
#include "economy/hud.h"
#include "foundation/wiring.h"
#include "idols/register.h"
#include "lives/lives_gate.h"
#include "lives/user_lives.h"
#include "power_ups/consume_power_up.h"
#include "register_parts.h"
#include "resources/user_resources_adapter.h"
#include "rewards/rewards_service.h"
#include "spare/register.h"
#include "users/session_manager.h"
#include "users/user_account.h"
#include "wallet/initial_wallet.h"
#include "wallet/session_count.h"

namespace Vandrel::Economy {
namespace {

using std::make_shared;
using std::shared_ptr;

void ProvideResources() {
    Singleton<Analytics::EconomyEventsProvider>(EventProvider::EconomyEventsProvider, [] { return make_shared<Analytics::EconomyEventsProvider>(); });
    Singleton<MetricsModule>(ServiceProvider::MetricsModule, [] {
        return make_shared<MetricsModule>(EventsProvider::NotifyEvent(), [](const std::string& name, const Analytics::Properties& properties) {
            ServiceProvider::GetEventTagger()->TagEvent(name, properties);
        });
    });
    Singleton<UserResourcesAdapter>(ServiceProvider::UserResources, [] {
        const auto resources = make_shared<UserResourcesAdapter>(PlatformResources(*ServiceProvider::PlatformServices()),
                                                                 ServiceProvider::PlatformUserAccountServiceAdapter(),
                                                                 ServiceProvider::UserPlayerPrefs(), ServiceProvider::MetricsModule());
        // A change that is under way is settled before its player leaves.
        Users::SessionManager::Default()->AddOnBeforeLogoutCallback([all = std::weak_ptr(resources)](const Users::User&) {
            const auto still = all.lock();
            return still ? still->GetUserResources().AsUnit().OrLog() : Observable<Unit>::Empty();
        });
        return resources;
    });
    Singleton<RewardsService>(ServiceProvider::RewardsService, [] {
        return make_shared<RewardsService>(PlatformRewardsService(*ServiceProvider::PlatformServices()),
                                           ServiceProvider::PlatformUserAccountServiceAdapter());
    });
}

void ProvideWallet() {
    Singleton<NotifyNewUserInitialWallet>(ActionsProvider::NotifyNewUserInitialWallet, [] {
        return make_shared<NotifyNewUserInitialWallet>(RepositoryProvider::LoggedUserInfoRepository(), EventsProvider::NotifyEvent(),
                                                       EventProvider::EconomyEventsProvider(), ServiceProvider::UserResources(),
                                                       [] { return ServiceProvider::PlayerIdentity()->UserId(); });
    });
    Singleton<SessionCountService>(ServiceProvider::GetSessionCountForShowPIAP, "SessionCountForShowPIAP",
                                   [] { return make_shared<SessionCountService>(ServiceProvider::UserPlayerPrefs()); });
}

void ProvideLives() {
    Singleton<UserLivesService>(ServiceProvider::UserLiveService, [] {
        const auto api = make_shared<BackendUserLivesApi>(ServiceProvider::PlatformUserAccountServiceAdapter(), ServiceProvider::WebClient());
        return make_shared<UserLivesService>(make_shared<MemoryUserLives>(), api,
                                             Merge(ServiceProvider::UserResources()->OnUserResourcesModified({"lives"}),
                                                   ServiceProvider::KeptRequests()->Answers("won_levels").AsUnit()));  // a win gives one back
    });
    Singleton<HasInfiniteLives>(ActionsProvider::HasInfiniteLives,
                                [] { return make_shared<HasInfiniteLives>(ServiceProvider::GameSettings(), ServiceProvider::UserPlayerPrefs()); });
    Singleton<LevelIsFree>(ActionsProvider::LevelIsFree,
                           [] { return make_shared<LevelIsFree>(ActionsProvider::HasInfiniteLives(), ServiceProvider::UserPlayerPrefs()); });
}

PowerUpGame CurrentGame() {
    return {[](PowerUpId powerUp) { return ServiceProvider::GetConfig()->GetPowerUpPrice(powerUp); },
            [](PowerUpId powerUp, const std::string& questionId, const std::string& referral, int coins) {
                const int position = ServiceProvider::PlayerGateway()->Get().Position;
                return Board::GameEventProvider::PowerUpUsed(powerUp, referral,
                                                             RepositoryProvider::TileRepository()->GetTile(position)->GetLevelNumber(),
                                                             ServiceProvider::GameplayTracker()->GetBoardNumber(), questionId, coins);
            }};
}

void ProvidePowerUps() {
    ServiceProvider::ConsumePowerUp.Provide([]() -> shared_ptr<IConsumePowerUp> {
        const auto withStock = One<ConsumePowerUpWithStock>(
            [] { return make_shared<ConsumePowerUpWithStock>(CurrentGame(), EventsProvider::NotifyEvent(), ServiceProvider::UserResources()); });
        withStock->SetNext(One<ConsumePowerUpWithCoins>(
            [] { return make_shared<ConsumePowerUpWithCoins>(CurrentGame(), EventsProvider::NotifyEvent(), ServiceProvider::UserResources()); }));
        return withStock;
    });
}

}  // namespace

// Analytics' own services may come later than the first balance.
void SetUserProperty(const std::string& property, std::int64_t value) {
    if (AccessorTable::Provided(ServiceProvider::GetEventTagger.Name())) ServiceProvider::GetEventTagger()->SetUserProperty(property, value);
}

shared_ptr<NoMoreLivesUserResources> LivesResources() {
    return One<NoMoreLivesUserResources>(
        [] { return make_shared<NoMoreLivesUserResources>(ServiceProvider::UserResources(), ServiceProvider::GameSettings()); });
}

shared_ptr<ValidateUserLives> LivesGate() {
    return One<ValidateUserLives>(
        [] { return make_shared<ValidateUserLives>(ActionsProvider::HasInfiniteLives(), LivesResources(), ServiceProvider::UserLiveService()); });
}

void RegisterEconomy() {
    ProvideResources();
    ProvideWallet();
    ProvideLives();
    ProvidePowerUps();
    RegisterScreens();
    Idols::RegisterIdols();
    RegisterSpare();
}

}  // namespace Vandrel::Economy
