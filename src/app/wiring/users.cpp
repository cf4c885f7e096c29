#include "wiring.h"

#include "analytics/user_properties.h"
#include "backend/accessors.h"
#include "backend/kept_requests.h"
#include "backend/platform_services.h"
#include "board/game_events.h"
#include "economy/lives.h"
#include "foundation/event.h"
#include "foundation/wiring.h"
#include "localisation_audio_ui/translator.h"
#include "shell/boot.h"
#include "trivia/question_service.h"
#include "users/parts.h"

namespace Vandrel {
namespace {

// Whoever has won a level knows the way about; other features wait for that.
void EndOnboardingWithAWonLevel() {
    using Users::OnboardingTutorial, Users::TutorialState;
    const auto tutorials = ServiceProvider::TutorialService();
    EventsProvider::On<Board::LevelFinishedEvent>()
        .SelectMany([tutorials] { return tutorials->ObserveStatus<OnboardingTutorial>().Take(1); })
        .Where([](TutorialState state) { return state != TutorialState::Finished; })
        .Subscribe(ForTheProcess, [tutorials] { tutorials->SetCurrentState<OnboardingTutorial>(TutorialState::Finished); });
}

void JoinUsers() {
    using namespace Users;
    RegisterAccountWidgets();
    RegisterLoginView();
    Singleton<ILoggedUserInfoRepository>(RepositoryProvider::LoggedUserInfoRepository, MakeLoggedUserInfoRepository);
    Singleton<IPlayerIdentity>(ServiceProvider::PlayerIdentity, [] { return MakePlayerIdentity(RepositoryProvider::LoggedUserInfoRepository()); });
    Singleton<Users::UsersService>(ServiceProvider::UsersService, [] { return MakeUsersService(*ServiceProvider::PlatformServices()); });
    Singleton<IUserAccountService>(ServiceProvider::PlatformUserAccountServiceAdapter, [] {
        const auto isSocial = [] {
            const auto social = RepositoryProvider::UserPropertiesRepository()->Get(Analytics::UserPropertyKeys::IS_SOCIAL);
            return social && social->IsBool() && social->AsBool();
        };
        return MakeUserAccountService(ServiceProvider::UsersService(),
                                      {isSocial, ActionsProvider::FacebookLogout(), [] { RepositoryProvider::UserPropertiesRepository()->Clear(); }});
    });

    Singleton<IProfilePictureService>(ServiceProvider::ProfilePictureService,
                                      [] { return MakeProfilePictureService(ServiceProvider::ImageService()); });
    Singleton<IProfileService>(ServiceProvider::ProfileService, [] {
        return MakeProfileService(ServiceProvider::PlatformUserAccountServiceAdapter(), ServiceProvider::WebClient(),
                                  ServiceProvider::ProfilePictureService());
    });
    Singleton<IApiLevelService>(ServiceProvider::ApiLevelService, [] {
        return MakeApiLevelService(ServiceProvider::WebClient(), ServiceProvider::KeptRequests(),
                                   [] { return ActionsProvider::HasInfiniteLives()->Execute(); });
    });

    Singleton<IGetInitDailyChallengeDate>(ActionsProvider::GetInitDailyChallengeDate, [] {
        return MakeGetInitDailyChallengeDate(ServiceProvider::UserPlayerPrefs(), ServiceProvider::LocalTimeProvider());
    });

    if (!AccessorTable::Provided(ServiceProvider::AvatarFrames.Name())) Singleton<IAvatarFrames>(ServiceProvider::AvatarFrames, MakeNoAvatarFrames);

    Singleton<ITutorialService>(ServiceProvider::TutorialService, [] {
        return MakeTutorialService(ServiceProvider::UserPlayerPrefs(), ServiceProvider::PlatformUserAccountServiceAdapter());
    });
    Singleton<ITutorialProgressService>(ServiceProvider::TutorialProgressService, [] {
        return MakeTutorialProgressService(ServiceProvider::UserPlayerPrefs(), ServiceProvider::PlatformUserAccountServiceAdapter(),
                                           Translation::TranslatorProvider::GetCurrentLanguage);
    });

    Shell::Boot::At(Shell::BootStep::Onboarding, EndOnboardingWithAWonLevel);

    // Other services' sign-in, and the start-up steps about them
    Singleton<IFacebookService>(ServiceProvider::FacebookService, MakeFacebookService);
    Singleton<IIdfaService>(ServiceProvider::IdfaService, MakeIdfaService);
    ActionsProvider::InitializeFacebook.Provide(MakeInitializeFacebook);
    ActionsProvider::FacebookLogout.Provide([] { return MakeFacebookLogout(ServiceProvider::FacebookService()); });
    ActionsProvider::InitializeCrashlytics.Provide([] { return MakeInitializeCrashlytics(EventsProvider::NotifyEvent()); });
    Singleton<ITrackingAuthorisation>(ServiceProvider::TrackingAuthorisation, MakeTrackingAuthorisation);
    Singleton<ICanShowIDFA>(ServiceProvider::CanShowIDFA,
                            [] { return MakeCanShowIDFA(ServiceProvider::Feature(), ServiceProvider::TrackingAuthorisation()); });
}

const Wiring users("users", JoinUsers);

}  // namespace
}  // namespace Vandrel
