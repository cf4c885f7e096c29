#include "push/push_tokens.h"

#include "backend/platform_services.h"
#include "backend/player_prefs.h"
#include "backend/web_client.h"

namespace Vandrel::Device {
namespace {

constexpr const char* Token = "PushNotificationToken";
constexpr const char* Owner = "PushNotificationTokenOwner";
constexpr const char* Endpoint = "/games/:gameId/users/:userId/push-notifications/tokens";

}  // namespace

Observable<Unit> PushNotificationsService::Register(const std::string& userId, const std::string& token) {
    return Observable<Unit>::Defer([platform = _platform, device = _device, userId, token] {
        if (token.empty()) return Observable<Unit>::Throw(PushNotificationTokenNullException());
        if (device->GetString(Token, "") == token && device->GetString(Owner, "") == userId) return Observable<Unit>::Return(Unit());
        return platform->WebClient()
            ->Post(platform->ApiUrl() + Endpoint)
            ->ReplacePathParam("gameId", platform->GameId())
            ->ReplacePathParam("userId", userId)
            ->Send(JsonObject::Create().Add("token", token).Add("platform", "android").Add("provider", "firebase"))
            .Do([device, userId, token] {
                device->Set(Token, token);
                device->Set(Owner, userId);
            })
            .AsUnit();
    });
}

Observable<Unit> PushNotificationsService::UnregisterNotificationToken(const std::string& userId) {
    return Observable<Unit>::Defer([platform = _platform, device = _device, userId] {
        const std::string token = device->GetString(Token, "");
        if (token.empty() || device->GetString(Owner, "") != userId) return Observable<Unit>::Return(Unit());
        return platform->WebClient()
            ->Delete(platform->ApiUrl() + Endpoint + "/:token")
            ->ReplacePathParam("gameId", platform->GameId())
            ->ReplacePathParam("userId", userId)
            ->ReplacePathParam("token", token)
            ->Send()
            .Do([device] {
                device->Delete(Token);
                device->Delete(Owner);
            })
            .AsUnit();
    });
}

}  // namespace Vandrel::Device
