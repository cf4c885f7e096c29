#pragma once

#include "device/deep_links.h"

// What the wiring makes of the device's services.
namespace Vandrel::Device {

std::shared_ptr<IDeeplinkService> MakeDeeplinkService();
std::shared_ptr<IDeepLinkListenerFactory> MakeDeepLinkListenerFactory();
void FollowLaunchLink();  // once there is a home screen to come back to; called in a step of the start

}  // namespace Vandrel::Device
