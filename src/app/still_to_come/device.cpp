#include "wiring.h"

#include "device/app_rater.h"
#include "device/deep_links.h"
#include "device/local_notifications.h"
#include "foundation/wiring.h"

namespace Vandrel {
namespace {

// What the device would tell and ask.
const Observable<bool> no = Observable<bool>::Return(false);

struct NeverRated final : Device::IAppRaterService {
    void RegisterWinLevelEvent() override {}
    Observable<bool> ShowPreRater() override { return no; }
};
struct NoNotifications final : Device::IDeepLinkNotificationsService {
    void TryToMatchNotification(std::function<void()> fallback) override { fallback(); }
    std::string GetLaunchPayload() override { return {}; }
};
struct NoReminders final : Device::ILocalNotificationService {
    void OnApplicationPause(bool) override {}
    void OnApplicationQuit() override {}
};

const Neutral device([] {
    Fallback<NeverRated>(ServiceProvider::AppRaterService);
    Fallback<NoNotifications>(ServiceProvider::DeepLinkNotificationsService);
    Fallback<NoReminders>(ServiceProvider::LocalNotification);
});

}  // namespace
}  // namespace Vandrel
