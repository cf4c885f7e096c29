#include "ads/ads_provider.h"
#include "analytics/event_tagger.h"
#include "audio/audio.h"
#include "backend/accessors.h"
#include "backend/game_settings.h"
#include "board/player.h"
#include "collectibles/news.h"
#include "foundation/event.h"
#include "foundation/wiring.h"
#include "missions/slots.h"
#include "modes/register.h"
#include "modes/roulette_view.h"
#include "modes/switches.h"
#include "roulettes/skins/actions.h"
#include "roulettes/skins/repositories.h"
#include "trivia/random.h"
#include "users/session_manager.h"
#include "users/user_account.h"

namespace Vandrel::Modes::Roulettes {

void RegisterRouletteViews();
void AddSpinCommand();

namespace {

using std::make_shared;

LoadRoulettes::Sources ToLoad() {
    using namespace ActionsProvider;
    return {ServiceProvider::GameSettings(),
            ServiceProvider::UserPlayerPrefs(),
            RepositoryProvider::LastRouletteUnlockedRepository(),
            ActionsProvider::GetCustomRouletteForReward(),
            GetRoulettePreviewForMissions(),
            ActionsProvider::GetCustomRoulettesConfig(),
            RepositoryProvider::SelectedRouletteRepository(),
            ActionsProvider::GetCustomRoulette(),
            ActionsProvider::GetCustomRoulettePreview(),
            ActionsProvider::GetUserRoulettes(),
            ServiceProvider::GetEventTagger()};
}

void ProvideSkins() {
    using Collectibles::ISelectedCollectibleRepository;
    RepositoryProvider::SelectedRouletteRepository.Provide([] {
        return Provider::GetOrInstanciate<ISelectedCollectibleRepository>(
            []() -> std::shared_ptr<ISelectedCollectibleRepository> {
                if (Switches::CustomWheels(*ServiceProvider::GameSettings()))
                    return make_shared<SelectedRouletteRepository>(ServiceProvider::UserPlayerPrefs());
                return make_shared<DefaultSelectedRouletteRepository>();
            },
            "SelectedRouletteRepository");
    });
    Singleton<LastRouletteUnlockedRepository>(RepositoryProvider::LastRouletteUnlockedRepository,
                                              [] { return make_shared<LastRouletteUnlockedRepository>(ServiceProvider::UserPlayerPrefs()); });
    Singleton<LastCustomRoulettePrefabRepository>(RepositoryProvider::LastCustomRoulettePrefabRepository,
                                                  [] { return make_shared<LastCustomRoulettePrefabRepository>(); });
    Singleton<ObservableWebRequestService>(ServiceProvider::EquippedRouletteWebRequestService,
                                           [] { return make_shared<ObservableWebRequestService>(); });
    Singleton<GetCustomRoulettesConfig>(ActionsProvider::GetCustomRoulettesConfig, [] {
        return make_shared<GetCustomRoulettesConfig>(
            make_shared<CustomRoulettesConfigRepository>(),
            make_shared<CustomRoulettesConfigService>(ServiceProvider::WebClient(), ServiceProvider::PlatformUserAccountServiceAdapter()));
    });
    Singleton<GetUserRoulettes>(ActionsProvider::GetUserRoulettes, [] {
        return make_shared<GetUserRoulettes>(
            make_shared<UserRouletetsRepository>(),
            make_shared<UserRoulettesService>(ServiceProvider::WebClient(), ServiceProvider::PlatformUserAccountServiceAdapter()),
            ServiceProvider::GameSettings(), ActionsProvider::GetCustomRoulettesConfig());
    });
    Singleton<GetCustomRoulette>(ActionsProvider::GetCustomRoulette, [] {
        return make_shared<GetCustomRoulette>(RepositoryProvider::LastCustomRoulettePrefabRepository(),
                                              ServiceProvider::EquippedRouletteWebRequestService());
    });
    Singleton<GetCustomRouletteForReward>(ActionsProvider::GetCustomRouletteForReward, [] {
        return make_shared<GetCustomRouletteForReward>(ServiceProvider::EquippedRouletteWebRequestService(),
                                                       RepositoryProvider::LastRouletteUnlockedRepository());
    });
    Singleton<GetCustomRoulettePreview>(ActionsProvider::GetCustomRoulettePreview, [] {
        return make_shared<GetCustomRoulettePreview>(make_shared<InMemoryRoulettePreviewRepository>(), make_shared<GetRoulettePreviewService>());
    });
    Singleton<GetRoulettePreviewsForMissions>(ActionsProvider::GetRoulettePreviewForMissions, [] {
        return make_shared<GetRoulettePreviewsForMissions>([] { return ServiceProvider::GetMissionSlotsService()->GetDeepCopyMissions(); },
                                                           ActionsProvider::GetCustomRoulettePreview());
    });
    Singleton<LoadRoulettes>(ActionsProvider::LoadRoulettes, [] { return make_shared<LoadRoulettes>(ToLoad); });
}

// What one player has and has won isn't the next one's, nor is what is still on its way.
void ForgetThePlayersSkins() {
    Provider::Set<GetUserRoulettes>(nullptr);
    Provider::Set<GetCustomRouletteForReward>(nullptr);
    Provider::Set<LastRouletteUnlockedRepository>(nullptr);
}

std::shared_ptr<RouletteServices> Services() {
    return make_shared<RouletteServices>(RouletteServices{
        RepositoryProvider::SelectedRouletteRepository(), ServiceProvider::GetRandomService(), ServiceProvider::EquippedRouletteWebRequestService(),
        ServiceProvider::GameSettings(), ActionsProvider::GetCustomRoulette(), ActionsProvider::GetCustomRoulettePreview(),
        ActionsProvider::GetUserRoulettes(), ActionsProvider::GetCustomRoulettesConfig(), RepositoryProvider::LastRouletteUnlockedRepository(),
        RepositoryProvider::LastCustomRoulettePrefabRepository(), EventsProvider::NotifyEvent(), ServiceProvider::GetEventTagger(),
        ServiceProvider::AdsProvider(), ServiceProvider::AudioContext(), ServiceProvider::UserPlayerPrefs(), ServiceProvider::PlayerGateway(),
        ServiceProvider::AlbumNews()});
}

}  // namespace

void RegisterRoulettes() {
    RegisterRouletteViews();
    AddSpinCommand();
    ProvideSkins();
    ServiceProvider::RouletteServices.Provide(Services);
    const auto session = Users::SessionManager::Default();
    Merge(session->OnLogin(), session->OnLogout()).Subscribe(ForTheProcess, ForgetThePlayersSkins);
}

}  // namespace Vandrel::Modes::Roulettes
