#include "backend/accessors.h"
#include "backend/player_identity.h"
#include "backend/settings.h"
#include "board/at_rest.h"
#include "board/gameplay_view.h"
#include "deep_links/deeplink_service.h"
#include "engine/application.h"
#include "engine/scene.h"
#include "foundation/wiring.h"
#include "notifications/notice.h"
#include "notifications/providers.h"
#include "push/push_tokens.h"
#include "register_parts.h"
#include "shell/boot.h"
#include "shell/messages.h"
#include "streams/scheduler.h"
#include "ui/home.h"
#include "users/session_manager.h"

namespace Vandrel::Device {

void FollowLaunchLink(std::shared_ptr<IDeepLinkListenerFactory> listeners) {
    // In a later step: the board is still being loaded then, and what the link opens may hide it.
    MessageBroker::Default().Receive<Shell::GameplayLoadedEvent>().ObserveOnMainThread().Subscribe(
        ForTheProcess, [listeners] { listeners->CreateFor(ServiceProvider::DeeplinkService()); });
}

// Who plays a level or has something open over the board would lose it: what a link opens may take the board away.
static bool IsAtHome() {
    if (!FindInScene<Ui::IHomeTabBar>()) return false;
    const auto board = FindInScene<Board::IGameplayView>();  // absent: another tab
    return !board || board->IsInFront();
}

// No service brings messages from outside to this system. Developers get a token that is made up, to try what follows.
static std::shared_ptr<NotificationService> Notifications() {
    return Provider::GetOrInstanciate<NotificationService>([] {
        if (!Application::DevelopmentBuild()) return std::make_shared<NotificationService>();
        return std::make_shared<NotificationService>(
            [] { return Timer(TimeSpan::FromSeconds(1)).Select([](auto) { return std::string("A-TOKEN-THAT-NO-SERVICE-KNOWS"); }); });
    });
}

// Once the board has settled.
static void TellOnReturn(const std::shared_ptr<LocalNotificationService>& reminders) {
    MessageBroker::Default().Receive<Shell::PlayerReadyEvent>().ObserveOnMainThread().Subscribe(ForTheProcess,
                                                                                                [reminders] { reminders->PlayerIsReady(); });
    ServiceProvider::AtRest()->Add(
        Board::Unasked::Notice, [reminders] { return reminders->Waiting().HasValue(); },
        [reminders] {
            const NotificationService::Planned notification = *reminders->Waiting();
            reminders->ClearShown();
            ShowNotice(ServiceProvider::GetFeatureFeedbackModule(), notification.What, [notification] {
                Notifications()->Open(notification);
                ServiceProvider::DeepLinkNotificationsService()->TryToMatchNotification([] {});
            });
        });
}

// Messages for whoever leaves go nowhere any more. That this fails keeps nobody here.
static void ForgetPushToken() {
    Users::SessionManager::Default()->AddOnBeforeLogoutCallback(
        [](const Users::User& user) { return ServiceProvider::PushNotificationService()->UnregisterNotificationToken(user.Id).OrLog(); });
}

void RegisterNotifications() {
    Classes::Component<NoticeCard>("NoticeCard");
    ServiceProvider::NotificationService.Provide(Notifications);
    Singleton<PushNotificationsService>(ServiceProvider::PushNotificationService, [] {
        return std::make_shared<PushNotificationsService>(ServiceProvider::PlatformServices(), ServiceProvider::LocalPlayerPrefs());
    });
    Singleton<DeepLinkNotificationsService>(ServiceProvider::DeepLinkNotificationsService, [] {
        return std::make_shared<DeepLinkNotificationsService>(ServiceProvider::DeeplinkService(), Notifications());
    });
    Singleton<LocalNotificationService>(ServiceProvider::LocalNotification, [] {
        const auto reminders = std::make_shared<LocalNotificationService>(
            Notifications(), ServiceProvider::PlayerIdentity(), ServiceProvider::ApplicationSettings()->DeeplinkScheme(), NotificationProviders());
        TellOnReturn(reminders);
        return reminders;
    });
    Singleton<DeeplinkService>(ServiceProvider::DeeplinkService, [] { return std::make_shared<DeeplinkService>(IsAtHome); });
    Shell::Boot::At(Shell::BootStep::Gameplay, [] {
        FollowLaunchLink(std::make_shared<PlatformDeepLinkListenerFactory>([] { return !ServiceProvider::PlayerIdentity()->UserId().empty(); }));
    });
    Shell::Boot::At(Shell::BootStep::Gameplay, ForgetPushToken);
}

}  // namespace Vandrel::Device
