#include "device/parts.h"
#include "foundation/wiring.h"
#include "shell/boot.h"
#include "wiring.h"

namespace Vandrel {
namespace {

const Wiring device("device", [] {
    Singleton<Device::IDeeplinkService>(ServiceProvider::DeeplinkService, Device::MakeDeeplinkService);
    Singleton<Device::IDeepLinkListenerFactory>(ServiceProvider::DeepLinkListenerCreator, Device::MakeDeepLinkListenerFactory);
    Shell::Boot::At(Shell::BootStep::Gameplay, Device::FollowLaunchLink);
});

}  // namespace
}  // namespace Vandrel
