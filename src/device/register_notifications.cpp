#include "backend/accessors.h"
#include "backend/settings.h"
#include "board/at_rest.h"
#include "deep_links/deeplink_service.h"
#include "foundation/wiring.h"
#include "notifications/notice.h"
#include "notifications/providers.h"
#include "push/push_tokens.h"
#include "register_parts.h"
#include "shell/boot.h"
#include "shell/event_bus.h"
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

// Messages for whoever leaves go nowhere any more. That this fails keeps nobody here.
static void ForgetPushToken() {
    const auto push = std::make_shared<PushNotificationsService>(ServiceProvider::PlatformServices(), ServiceProvider::LocalPlayerPrefs());
    Users::SessionManager::Default()->AddOnBeforeLogoutCallback(
        [push](const Users::User& user) { return push->UnregisterNotificationToken(user.Id).OrLog(); });
}

void RegisterNotifications() {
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
    Shell::Boot::At(Shell::BootStep::Gameplay, FollowLaunchLink);
    Shell::Boot::At(Shell::BootStep::Gameplay, ForgetPushToken);
}

}  // namespace Vandrel::Device
