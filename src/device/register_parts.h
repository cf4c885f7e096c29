#pragma once

namespace Vandrel::Device {

void RegisterNotifications();  // reminders, links and push messages
void RegisterRating();         // and the help page
void RegisterConsent();

}  // namespace Vandrel::Device
