#include "device/register.h"

#include "deep_links/deeplink_service.h"
#include "foundation/wiring.h"
#include "shell/boot.h"
#include "shell/event_bus.h"

namespace Vandrel::Device {

void FollowLaunchLink() {
    // In a later step: the board is still being loaded then, and what the link opens may hide it.
    ServiceProvider::QlvEventBus()->Receive<Shell::GameplayLoadedEvent>().ObserveOnMainThread().Subscribe(
        ForTheProcess, [] { ServiceProvider::DeepLinkListenerCreator()->CreateFor(ServiceProvider::DeeplinkService()); });
}

void RegisterDevice() {
    Singleton<DeeplinkService>(ServiceProvider::DeeplinkService, [] { return std::make_shared<DeeplinkService>(); });
    Singleton<PlatformDeepLinkListenerFactory>(ServiceProvider::DeepLinkListenerCreator,
                                               [] { return std::make_shared<PlatformDeepLinkListenerFactory>(); });
    Shell::Boot::At(Shell::BootStep::Gameplay, FollowLaunchLink);
}

}  // namespace Vandrel::Device
