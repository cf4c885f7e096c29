#include "device/register.h"

#include "backend/accessors.h"
#include "backend/settings.h"
#include "board/at_rest.h"
#include "deep_links/deeplink_service.h"
#include "foundation/wiring.h"
#include "notifications/notice.h"
#include "notifications/providers.h"
#include "shell/boot.h"
#include "shell/event_bus.h"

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

void RegisterDevice() {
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
}

}  // namespace Vandrel::Device
