#include "users/register.h"

#include "account_ui/begin_anew.h"
#include "analytics/user_properties.h"
#include "backend/accessors.h"
#include "backend/kept_requests.h"
#include "backend/platform_services.h"
#include "backend/player_prefs.h"
#include "board/game_events.h"
#include "economy/lives.h"
#include "engine/application.h"
#include "engine/program.h"
#include "engine/scene.h"
#include "foundation/event.h"
#include "foundation/wiring.h"
#include "profile/account_adapter.h"
#include "profile/pictures.h"
#include "profile/profile_services.h"
#include "register_parts.h"
#include "shared/shared_storage.h"
#include "shell/boot.h"
#include "signin/facebook_service.h"
#include "spare/register.h"
#include "texts/translator.h"
#include "tracking/facebook_session.h"
#include "tracking/simulated_question.h"
#include "tracking/tracking_authorisation.h"
#include "tracking/tracking_prompt.h"
#include "trivia/question_service.h"
#include "tutorial/tutorials.h"
#include "ui/default_popup.h"

namespace Vandrel::Users {
namespace {

using std::make_shared;
using std::shared_ptr;

void ProvideAccount() {
    Singleton<LoggedUserInfoRepository>(RepositoryProvider::LoggedUserInfoRepository, [] { return make_shared<LoggedUserInfoRepository>(); });
    Singleton<PlayerIdentity>(ServiceProvider::PlayerIdentity,
                              [] { return make_shared<PlayerIdentity>(SessionManager::Default(), RepositoryProvider::LoggedUserInfoRepository()); });
    Singleton<PlatformUserAccountServiceAdapter>(ServiceProvider::PlatformUserAccountServiceAdapter, [] {
        const auto isSocial = [] {
            const auto social = RepositoryProvider::UserPropertiesRepository()->Get(Analytics::UserPropertyKeys::IS_SOCIAL);
            return social && social->IsBool() && social->AsBool();
        };
        return make_shared<PlatformUserAccountServiceAdapter>(
            TheUsers(),
            LogoutEffects{isSocial, make_shared<FacebookLogout>(ServiceProvider::FacebookService()),
                          [](const std::string& userId) { RepositoryProvider::UserPropertiesRepository()->Forget(userId); }},
            [] { return AskWhetherToBeginAnew(ServiceProvider::MessagePopup(), "TID_journey_not_found", "TID_retry"); });
    });
}

// Forgets all profiles when another player comes.
shared_ptr<IProfileService> Profiles() {
    const auto backend = make_shared<BackendProfileService>(ServiceProvider::PlatformUserAccountServiceAdapter(), ServiceProvider::WebClient(),
                                                            ServiceProvider::ProfilePictureService());
    const auto profiles = make_shared<CheatFrameProfileService>(make_shared<CachedProfileService>(backend));
    const auto session = SessionManager::Default();
    Merge(session->OnLogin(), session->OnLogout()).Subscribe(ForTheProcess, [profiles] { profiles->Clear(); });
    return profiles;
}

void ProvideProfiles() {
    Singleton<ProfilePictureService>(ServiceProvider::ProfilePictureService, [] {
        return make_shared<ProfilePictureService>(ServiceProvider::ImageService(), ServiceProvider::PlayerIdentity());
    });
    Singleton<IProfileService>(ServiceProvider::ProfileService, Profiles);
    Singleton<ApiLevelService>(ServiceProvider::ApiLevelService, [] {
        return make_shared<ApiLevelService>(
            ServiceProvider::WebClient(), ServiceProvider::KeptRequests(), [] { return SessionManager::Default()->UserId(); },
            [] { return ActionsProvider::LevelIsFree()->Execute(); });
    });
    Singleton<GetInitDailyChallengeDate>(ActionsProvider::GetInitDailyChallengeDate, [] {
        return make_shared<GetInitDailyChallengeDate>(ServiceProvider::UserPlayerPrefs(), ServiceProvider::LocalTimeProvider());
    });
}

shared_ptr<ITutorialService> Tutorials() {
    const shared_ptr<ITutorialService> tutorials =
        make_shared<PlayerPrefsTutorialService>(ServiceProvider::UserPlayerPrefs(), ServiceProvider::PlatformUserAccountServiceAdapter());
    const auto restore = [tutorials] { tutorials->RegisterTutorial(make_shared<OnboardingTutorial>()); };
    restore();
    SessionManager::Default()->OnLogin().Subscribe(ForTheProcess, restore);  // each player has states of their own
    return tutorials;
}

// Whoever has won a level knows the way about; other features wait for that.
void EndOnboardingWithAWonLevel() {
    const auto tutorials = ServiceProvider::TutorialService();
    EventsProvider::On<Board::LevelFinishedEvent>()
        .SelectMany([tutorials] { return tutorials->ObserveStatus<OnboardingTutorial>().Take(1); })
        .Where([](TutorialState state) { return state != TutorialState::Finished; })
        .Subscribe(ForTheProcess, [tutorials] { tutorials->SetCurrentState<OnboardingTutorial>(TutorialState::Finished); });
}

void ProvideTutorials() {
    Singleton<ITutorialService>(ServiceProvider::TutorialService, Tutorials);
    Shell::Boot::At(Shell::BootStep::Onboarding, EndOnboardingWithAWonLevel);
}

IDFAStatus TrackingStatus() {
    return Application::DevelopmentBuild() ? SimulatedStatus(*ServiceProvider::LocalPlayerPrefs()) : IDFAStatus::NotSupported;
}

// Other services' sign-in, and the start-up steps about them.
void ProvideSignIn() {
    Singleton<PlatformFacebookService>(ServiceProvider::FacebookService,
                                       [] { return make_shared<PlatformFacebookService>(SignInProviderOf(IdentityProviders::Facebook)); });
    ActionsProvider::InitializeFacebook.Provide([] {
        return make_shared<InitializeFacebook>([] {
            const auto tracking = make_shared<PlatformIdfaService>(TrackingStatus);
            const auto facebook = ServiceProvider::FacebookService();
            const auto settings = ServiceProvider::GameSettings();
            SetTrackingMode(tracking, facebook, settings).Execute();
            ValidateFacebookSessionWithIDFAStatus(ServiceProvider::PlatformUserAccountServiceAdapter(), tracking, facebook,
                                                  EventsProvider::NotifyEvent(), settings)
                .Execute();
        });
    });
    ActionsProvider::InitializeCrashlytics.Provide([] { return make_shared<InitializeCrashlytics>(EventsProvider::NotifyEvent()); });
    Classes::Component<IDFAEditorNativePopup>("IDFAEditorNativePopup");
    Singleton<TrackingAuthorisation>(ServiceProvider::TrackingAuthorisation, [] {
        const auto device = ServiceProvider::LocalPlayerPrefs();
        if (!Application::DevelopmentBuild()) return make_shared<TrackingAuthorisation>(device, TrackingStatus());
        return make_shared<TrackingAuthorisation>(device, TrackingStatus(), AskAsTheSystemWould(device));
    });
    Singleton<CanShowIDFA>(ServiceProvider::CanShowIDFA,
                           [] { return make_shared<CanShowIDFA>(ServiceProvider::GameSettings(), ServiceProvider::TrackingAuthorisation()); });
}

}  // namespace

std::shared_ptr<UsersService> TheUsers() {
    return One<UsersService>([] {
        const auto platform = ServiceProvider::PlatformServices();
        return make_shared<UsersService>(AccountsApi(platform->ApiUrl(), platform->GameId(), platform->WebClient()), platform->GameId(),
                                         SessionManager::Default(),
                                         make_shared<SharedAccountsService>(SharedStorage(Program::Started().data, platform->ApiUrl())));
    });
}

void RegisterUsers() {
    RegisterAccountWidgets();
    RegisterSpare();
    RegisterLoginView();
    ProvideAccount();
    ProvideProfiles();
    ProvideTutorials();
    ProvideSignIn();
}

Observable<Unit> LoginWithEmail(const std::string& email) {
    const auto users = TheUsers();
    return users->LoginWithEmailCredentials(email, "", "en").AsUnit().Finally([users] {});
}

Observable<Unit> RenewSession() { return TheUsers()->RefreshUserAccessToken(); }

}  // namespace Vandrel::Users
