#include "device/parts.h"
#include "foundation/wiring.h"
#include "shell/boot.h"
#include "shell/event_bus.h"
#include "wiring.h"

namespace Vandrel {
namespace {

const Wiring device("device", [] {
    Singleton<Device::IDeeplinkService>(ServiceProvider::DeeplinkService, Device::MakeDeeplinkService);
    Singleton<Device::IDeepLinkListenerFactory>(ServiceProvider::DeepLinkListenerCreator, Device::MakeDeepLinkListenerFactory);
    // Not before there is a home screen to come back to.
    Shell::Boot::At(Shell::BootStep::Gameplay, [] {
        ServiceProvider::QlvEventBus()->Receive<Shell::BoardLoadedEvent>().Subscribe(
            ForTheProcess, [] { ServiceProvider::DeepLinkListenerCreator()->CreateFor(ServiceProvider::DeeplinkService()); });
    });
});

}  // namespace
}  // namespace Vandrel
