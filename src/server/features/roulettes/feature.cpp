// Skins of the category wheel. The catalogue is data; nobody owns more than the classic wheel until skins can be won.
#include "core/feature.h"

namespace Vandrel::Server {

void RoulettesFeature(Registration& server) {
    const std::string catalogue = server.ReadAsset("Server/roulettes.json").ToText();
    server.Get("/backend/users/:user/roulettes/configuration", Access::Owner,
               [catalogue](Call&) { return Reply{200, "application/json", catalogue, false}; });
    server.Get("/backend/games/:game/users/:user/getRoulettes", Access::Owner, [](Call&) { return Reply::Text(""); });
}

}  // namespace Vandrel::Server
