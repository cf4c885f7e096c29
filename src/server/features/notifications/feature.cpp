// Push messages need a service outside of this machine: tokens are taken and forgotten, so that clients which register
// one go on.
#include "core/feature.h"

namespace Vandrel::Server {

void NotificationsFeature(Registration& server) {
    server.Post("/platform/games/:game/users/:user/push-notifications/tokens", Access::Owner, [](Call& call) {
        call.Body().String("token");
        return Reply();
    });
    server.Delete("/platform/games/:game/users/:user/push-notifications/tokens/:token", Access::Owner, [](Call&) { return Reply(); });
}

}  // namespace Vandrel::Server
