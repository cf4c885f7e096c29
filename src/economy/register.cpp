#include "economy/register.h"

#include "ads/ads_provider.h"
#include "analytics/economy_events.h"
#include "backend/accessors.h"
#include "backend/feature.h"
#include "backend/game_settings.h"
#include "backend/platform_services.h"
#include "backend/settings.h"
#include "board/config.h"
#include "board/game_events.h"
#include "board/levels.h"
#include "board/player.h"
#include "board/tile.h"
#include "board/tracker.h"
#include "economy/hud.h"
#include "engine/scene.h"
#include "foundation/wiring.h"
#include "hud/reward_bar.h"
#include "hud/wallet_view.h"
#include "lives/lives_gate.h"
#include "lives/no_more_lives_popup.h"
#include "lives/user_lives.h"
#include "localisation_audio_ui/audio.h"
#include "platform/services.h"
#include "power_ups/consume_power_up.h"
#include "resources/platform_resources.h"
#include "resources/user_resources_adapter.h"
#include "rewards/level_won_banner.h"
#include "rewards/reward_view.h"
#include "rewards/rewards_service.h"
#include "shell/error_popup.h"
#include "shell/view_providers.h"
#include "store/mini_shop.h"
#include "tour_commands.h"
#include "users/user_account.h"
#include "wallet/initial_wallet.h"
#include "wallet/inventory.h"
#include "wallet/session_count.h"

namespace Vandrel::Economy {
namespace {

using std::make_shared;
using std::shared_ptr;

shared_ptr<IGameSettingsService> Settings() { return ServiceProvider::ProvideOverrideableGameSettings(); }

// Analytics' own services may come later than the first balance.
void SetUserProperty(const std::string& property, int value) {
    if (AccessorTable::Provided(ServiceProvider::GetEventTagger.Name())) ServiceProvider::GetEventTagger()->SetUserProperty(property, value);
}

template <class T, class F>
shared_ptr<T> One(F make) {
    return Provider::GetOrInstanciate<T>(make);
}
shared_ptr<NoMoreLivesUserResources> Lives() {
    return One<NoMoreLivesUserResources>([] { return make_shared<NoMoreLivesUserResources>(ServiceProvider::UserResources(), Settings()); });
}

void ProvideResources() {
    Singleton<Analytics::EconomyEventsProvider>(EventProvider::EconomyEventsProvider, [] { return make_shared<Analytics::EconomyEventsProvider>(); });
    Singleton<MetricsModule>(ServiceProvider::MetricsModule, [] {
        return make_shared<MetricsModule>(EventsProvider::NotifyEvent(), [](const std::string& name, const Analytics::Properties& properties) {
            ServiceProvider::GetEventTagger()->TagEvent(name, properties);
        });
    });
    Singleton<UserResourcesAdapter>(ServiceProvider::UserResources, [] {
        const auto platform = make_shared<Platform::UserResourcesServices>(Platform::BackendUserResourcesService(*ServiceProvider::PlatformServices()),
                                                                           make_shared<SystemClock>());
        return make_shared<UserResourcesAdapter>(make_shared<QlvUserResourcesService>(platform), ServiceProvider::PlatformUserAccountServiceAdapter(),
                                                 ServiceProvider::UserPlayerPrefs(), ServiceProvider::MetricsModule());
    });
    Singleton<RewardsService>(ServiceProvider::RewardsService, [] {
        return make_shared<RewardsService>(PlatformRewardsService(*ServiceProvider::PlatformServices()), ServiceProvider::PlatformUserAccountServiceAdapter());
    });
}

void ProvideWallet() {
    Singleton<IUserInventoryService>(ServiceProvider::UserInventoryService, [] {
        return make_shared<UserInventoryService>(BackendUserInventory(ServiceProvider::PlatformUserAccountServiceAdapter(), ServiceProvider::WebClient()),
                                                 EventsProvider::NotifyEvent(), EventProvider::EconomyEventsProvider(),
                                                 UserInventoryService::Outside{SetUserProperty, [] { ServiceProvider::UserResources()->ResetCache(); }});
    });
    Singleton<KvrWalletService>(ServiceProvider::WalletService, [] {
        const auto inventory = ServiceProvider::UserInventoryService();
        return make_shared<KvrWalletService>(inventory, [inventory] {
            SetUserProperty("coins_balance", inventory->GetCurrentAmount(KvrResource::coins));
            SetUserProperty("lives_balance", inventory->GetCurrentAmount(KvrResource::lives));
        });
    });
    Singleton<NotifyNewUserInitialWallet>(ActionsProvider::NotifyNewUserInitialWallet, [] {
        return make_shared<NotifyNewUserInitialWallet>(RepositoryProvider::LoggedUserInfoRepository(), EventsProvider::NotifyEvent(),
                                                       EventProvider::EconomyEventsProvider(), ServiceProvider::UserResources());
    });
    Singleton<SessionCountService>(ServiceProvider::GetSessionCountForShowPIAP, "SessionCountForShowPIAP",
                                   [] { return make_shared<SessionCountService>(ServiceProvider::UserPlayerPrefs()); });
    Singleton<SessionCountForActionAction>(ActionsProvider::GetSessionCountForActionShowPiap, "SessionCountForActionShowPIAP", [] {
        return make_shared<SessionCountForActionAction>(ServiceProvider::GetSessionCountForShowPIAP(), 2, make_shared<OnlyOnceMemoryRepository>());
    });
}

void ProvideLives() {
    Singleton<UserLivesService>(ServiceProvider::UserLiveService, [] {
        const auto api = make_shared<BackendUserLivesApi>(ServiceProvider::PlatformUserAccountServiceAdapter(), ServiceProvider::WebClient());
        return make_shared<UserLivesService>(make_shared<MemoryUserLives>(), api, ServiceProvider::UserResources()->OnUserResourcesModified({"lives"}));
    });
    Singleton<HasInfiniteLives>(ActionsProvider::HasInfiniteLives,
                                [] { return make_shared<HasInfiniteLives>(ServiceProvider::Feature(), ServiceProvider::UserPlayerPrefs()); });
    Singleton<ValidateUserLives>(ServiceProvider::ValidateUserLives,
                                 [] { return make_shared<ValidateUserLives>(ActionsProvider::HasInfiniteLives(), Lives()); });
}

PowerUpGame CurrentGame() {
    return {[](PowerUpId powerUp) { return ServiceProvider::GetConfig()->GetPowerUpPrice(powerUp); },
            [](PowerUpId powerUp, const std::string& questionId, const std::string& referral, int coins) {
                const int position = ServiceProvider::PlayerGateway()->Get().Position;
                return Board::GameEventProvider::PowerUpUsed(powerUp, referral, RepositoryProvider::TileRepository()->GetTile(position)->GetLevelNumber(),
                                                             ServiceProvider::GameplayTracker()->GetBoardNumber(), questionId, coins);
            }};
}

void ProvideLivesPopup() {
    Singleton<TryToPurchaseLives>(ServiceProvider::TryToPurchaseLives, [] {
        const auto popup = [](DateTime nextLife) {
            const auto ads = make_shared<AdsNoMoreLives>(ServiceProvider::AdsProvider(), Settings(), ServiceProvider::AudioContext(), EventsProvider::NotifyEvent());
            return Shell::MakeView<NoMoreLivesPopupView>("NoMoreLivesPopupView", "popups")
                ->Show({Lives(), ads, ServiceProvider::Feature(), ServiceProvider::MiniShopNavigator(), ServiceProvider::ErrorPopupProvider()}, nextLife);
        };
        return make_shared<TryToPurchaseLives>(ServiceProvider::ValidateUserLives(), popup, Lives(), EventsProvider::NotifyEvent());
    });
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

void ProvideSignals() {
    Singleton<Subject<Unit>>(ServiceProvider::FillProgressBar, "FillProgressBar", [] { return make_shared<Subject<Unit>>(); });
    Singleton<Subject<Unit>>(ServiceProvider::InitializeProgressBar, "InitializeProgressBar", [] { return make_shared<Subject<Unit>>(); });
    Singleton<Subject<bool>>(ServiceProvider::ToggleProgressHud, "ToggleProgressHud", [] { return make_shared<Subject<bool>>(); });
}

// A preview of a screen has none.
bool HasBackend() { return !QlvSettings::GetStringOrDefault("BackendUrl").empty(); }

void RegisterViews() {
    Classes::Component<CoinsHudView>("CoinsHudView");
    Classes::Component<WalletView>("WalletView");
    Classes::Component<ProgressBarSection>("ProgressBarSection");
    Classes::Component<RewardHudProgressBarView>("RewardHudProgressBarView");
    Classes::Presenter<RewardHudProgressBarView>([](Ref<RewardHudProgressBarView> view) -> shared_ptr<void> {
        if (!HasBackend()) return nullptr;
        const RewardHudProgressBarPresenter::Signals signals{*ServiceProvider::FillProgressBar(), *ServiceProvider::InitializeProgressBar(),
                                                             *ServiceProvider::ToggleProgressHud()};
        const auto presenter = make_shared<RewardHudProgressBarPresenter>(view, ServiceProvider::LevelService(), ServiceProvider::PlayerGateway(), signals);
        view->Started().Subscribe(view, [bar = presenter.get()] { bar->InitializeProgressBar(); });
        return presenter;
    });
    Classes::Component<NoMoreLivesPopupView>("NoMoreLivesPopupView");
    Classes::Component<WinLevelWithNoRewardView>("WinLevelWithNoRewardView");
    Classes::Component<RewardItemView>("RewardItemView");
    Classes::Component<ChestView>("ChestView");
    Shell::AddView<RewardView>("PopupReward", "popups");
    Shell::AddView<LevelCompletedRewardView>("LevelCompletedRewardView", "popups");
    Classes::Presenter<WalletView>([](Ref<WalletView> view) -> shared_ptr<void> {
        if (HasBackend()) view->Provide({ServiceProvider::UserResources(), ActionsProvider::HasInfiniteLives(), SetUserProperty});
        return nullptr;
    });
}

}  // namespace

void RegisterEconomy() {
    ProvideResources();
    ProvideWallet();
    ProvideLives();
    ProvideLivesPopup();
    ProvidePowerUps();
    ProvideSignals();
    RegisterViews();
    AddEconomyCommands();
}

}  // namespace Vandrel::Economy
