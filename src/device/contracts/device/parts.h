#pragma once

#include "device/deep_links.h"

// What the wiring makes of the device's services.
namespace Vandrel::Device {

std::shared_ptr<IDeeplinkService> MakeDeeplinkService();
std::shared_ptr<IDeepLinkListenerFactory> MakeDeepLinkListenerFactory();

}  // namespace Vandrel::Device
