/*
 * Passes the application's pause and quit signals on to the reminder service.
 */
#include "notifications/notifications_context.h"

#include "engine/application.h"

namespace Vandrel::Shell {

void NotificationsContext::Initialize(std::shared_ptr<Device::ILocalNotificationService> service) {
    // Ends the earlier subscriptions, so that a second Initialize replaces the service instead of
    // adding one.
    _signals.Clear();
    Application::Paused().Subscribe(_signals, [service](bool paused) { service->OnApplicationPause(paused); });
    Application::Quitting().Subscribe(_signals, [service] { service->OnApplicationQuit(); });
}

}  // namespace Vandrel::Shell
