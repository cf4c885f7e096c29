#include "device/register.h"

#include "analytics/event_tagger.h"
#include "analytics/user_properties.h"
#include "app_rater/app_rater_service.h"
#include "app_rater/pre_rater_view.h"
#include "backend/accessors.h"
#include "backend/feature.h"
#include "backend/settings.h"
#include "board/at_rest.h"
#include "board/player.h"
#include "consent/consent_view.h"
#include "deep_links/deeplink_service.h"
#include "foundation/wiring.h"
#include "notifications/notice.h"
#include "notifications/providers.h"
#include "push/push_tokens.h"
#include "shakes/shake_service.h"
#include "shell/boot.h"
#include "shell/event_bus.h"
#include "shell/parts.h"
#include "streams/scheduler.h"
#include "shell/view_providers.h"
#include "support/open_support.h"
#include "ui/default_popup.h"
#include "users/delete_account.h"
#include "users/session_manager.h"

namespace Vandrel::Device {

void FollowLaunchLink() {
    // In a later step: the board is still being loaded then, and what the link opens may hide it.
    ServiceProvider::QlvEventBus()->Receive<Shell::GameplayLoadedEvent>().ObserveOnMainThread().Subscribe(
        ForTheProcess, [] { ServiceProvider::DeepLinkListenerCreator()->CreateFor(ServiceProvider::DeeplinkService()); });
}

static std::shared_ptr<DeepLinkNotificationsService> OpenedNotifications() {
    static const auto one =
        std::make_shared<DeepLinkNotificationsService>(ServiceProvider::DeeplinkService(), ServiceProvider::ApplicationSettings()->DeeplinkScheme());
    return one;
}

// Once the board has settled.
static void TellOnReturn(const std::shared_ptr<LocalNotificationService>& reminders) {
    ServiceProvider::QlvEventBus()->Receive<Shell::PlayerReadyEvent>().ObserveOnMainThread().Subscribe(ForTheProcess,
                                                                                                       [reminders] { reminders->PlayerIsReady(); });
    ServiceProvider::AtRest()->Add(
        Board::Unasked::Notice, [reminders] { return reminders->Waiting().HasValue(); },
        [reminders] {
            const ScheduledNotification notification = *reminders->Waiting();
            reminders->ClearShown();
            ShowNotice(ServiceProvider::GetFeatureFeedbackModule(), notification, [notification] {
                OpenedNotifications()->Open(notification);
                OpenedNotifications()->TryToMatchNotification([] {});
            });
        });
}

static std::shared_ptr<AppRaterService> Rater() {
    const auto ask = [] {
        return ShowAppRater({EventsProvider::NotifyEvent(), ServiceProvider::LocalPlayerPrefs(), ActionsProvider::OpenSupport(), ShowStoreRating},
                            ServiceProvider::MessagePopup());
    };
    return std::make_shared<AppRaterService>(
        AppRaterService::Parts{ServiceProvider::Feature(), ServiceProvider::UserPlayerPrefs(), ServiceProvider::LocalPlayerPrefs(),
                               [] { return RepositoryProvider::UserPropertiesRepository()->GetDate("days_since_install"); }, ask});
}

// Messages for whoever leaves go nowhere any more. That this fails keeps nobody here.
static void ForgetPushToken() {
    const auto push = std::make_shared<PushNotificationsService>(ServiceProvider::PlatformServices(), ServiceProvider::LocalPlayerPrefs());
    Users::SessionManager::Default()->AddOnBeforeLogoutCallback(
        [push](const Users::User& user) { return push->UnregisterNotificationToken(user.Id).OrLog(); });
}

static void CountSessions() {
    const auto rater = Provider::GetOrInstanciate<AppRaterService>(Rater);
    ServiceProvider::QlvEventBus()->Receive<Shell::PlayerReadyEvent>().Subscribe(ForTheProcess, [rater] { rater->IncrementSessionCount(); });
}

static std::shared_ptr<Consent::ConsentPlatform> ConsentOnDevice() {
    return Provider::GetOrInstanciate<Consent::ConsentPlatform>(
        [] { return std::make_shared<Consent::ConsentPlatform>(ServiceProvider::LocalPlayerPrefs()); });
}

// At most once a run, whoever logs in. The form comes when the board is free; nothing waits for it.
static void AskForConsent() {
    static bool asked = false;
    const auto platform = ConsentOnDevice();
    if (!ServiceProvider::Feature()->IsConsentManagementPlatformEnabled() || platform->Status() != Consent::ConsentStatus::Required) return;
    if (std::exchange(asked, true)) return;
    Consent::CMPUserConsentAdapter(ServiceProvider::GetEventTagger(), platform).Request().OrLog().Subscribe(ForTheProcess);
}

// Nobody is asked in the first minute, nor before there was anything to enjoy.
static void OpenConsentForm() {
    const auto isDue = [] {
        const Maybe<TimeSpan> since = ConsentOnDevice()->WaitingSince();
        return since && Clock::Now() - *since > TimeSpan::FromMinutes(1) && ServiceProvider::PlayerGateway()->Get().HighestLevelCompleted > 0;
    };
    ServiceProvider::AtRest()->Add(Board::Unasked::Privacy, isDue, [] {
        Shell::NavigationService::GetOrCreateInstance<Consent::ConsentView>()->Ask(ConsentOnDevice());
    });
}

void RegisterDevice() {
    Classes::Component<Consent::ConsentView>("ConsentView");
    Shell::AddView<Consent::ConsentView>("ConsentView", "popups");
    Shell::AddSyncStage(Shell::SyncTime::Debts, {"what advertisements may learn", [] {
                                                     AskForConsent();
                                                     return Observable<Unit>::Return(Unit());
                                                 }});
    Shell::Boot::At(Shell::BootStep::Gameplay, OpenConsentForm);
    Classes::Component<NoticeCard>("NoticeCard");
    Singleton<DeepLinkNotificationsService>(ServiceProvider::DeepLinkNotificationsService, OpenedNotifications);
    Singleton<LocalNotificationService>(ServiceProvider::LocalNotification, [] {
        const auto reminders = std::make_shared<LocalNotificationService>(ServiceProvider::PlayerIdentity(), NotificationProviders());
        TellOnReturn(reminders);
        return reminders;
    });
    Singleton<DeeplinkService>(ServiceProvider::DeeplinkService, [] { return std::make_shared<DeeplinkService>(); });
    Singleton<PlatformDeepLinkListenerFactory>(ServiceProvider::DeepLinkListenerCreator,
                                               [] { return std::make_shared<PlatformDeepLinkListenerFactory>(); });
    Classes::Component<PreRaterView>("PreRaterView");
    Shell::AddView<PreRaterView>("PreRaterView", "popups");
    Singleton<AppRaterService>(ServiceProvider::AppRaterService, Rater);
    Singleton<ShakeService>(ServiceProvider::ShakeDetectionService,
                            [] { return std::make_shared<ShakeService>([] { return Acceleration{0, 0, -1}; }); });
    Singleton<OpenSupport>(ActionsProvider::OpenSupport,
                           [] { return std::make_shared<OpenSupport>(ServiceProvider::Feature(), ServiceProvider::SupportInfo()); });
    Shell::Boot::At(Shell::BootStep::Gameplay, FollowLaunchLink);
    Shell::Boot::At(Shell::BootStep::Gameplay, CountSessions);
    Shell::Boot::At(Shell::BootStep::Gameplay, ForgetPushToken);
}

}  // namespace Vandrel::Device
