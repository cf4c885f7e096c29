// Skins of the category wheel: the catalogue is Server/roulettes.json, and each skin lies in Server/roulettes/ as one
// package ("art-deco"); the build makes its picture ("ArtDeco.png"). Players own the classic wheel and those they were given.
#include "features/collectibles/collection.h"

#include <fstream>
#include <iterator>

namespace Vandrel::Server {

namespace {

Reply File(const std::string& folder, const std::string& name, const char* type) {
    // Without a slash or a leading dot, the name can't lead out of the folder: "ArtDeco.png" fits,
    // "../x" doesn't.
    const bool fits = name.size() <= 80 && !name.starts_with('.') &&
                      std::all_of(name.begin(), name.end(), [](unsigned char c) { return std::isalnum(c) || c == '-' || c == '_' || c == '.'; });
    // A name that doesn't fit opens an empty path, which fails just as a missing file does. Both,
    // and an empty file too, end in the 404 below.
    std::ifstream file(fits ? folder + name : std::string(), std::ios::binary);
    std::string bytes{std::istreambuf_iterator<char>(file), {}};
    if (bytes.empty()) throw Refusal(404, "there is no such skin");
    return {200, type, std::move(bytes), false};
}

}  // namespace

void RoulettesFeature(Registration& server) {
    const JsonValue skins = server.ReadAsset("Server/roulettes.json");
    // Each name is read only so that a faulty entry shows up at the start and not when a player
    // asks.
    for (const JsonValue& skin : skins.At("roulettes").Items()) skin.String("roulette");
    // Turned into text once; the handler keeps its own copy and sends the same bytes to each
    // player.
    const std::string catalogue = skins.ToText();
    server.Get("/backend/users/:user/roulettes/configuration", Access::Owner, [catalogue](Call&) {
        return Reply{200, "application/json", catalogue, false};
    });
    server.Get("/backend/games/:game/users/:user/getRoulettes", Access::Owner, [](Call& call) {
        std::string owned;
        // The comma goes before each wheel but the first, so two wheels give "a,b" and none gives
        // an empty text.
        for (const std::string& wheel : Collection(call).Wheels()) owned += (owned.empty() ? "" : ",") + wheel;
        return Reply::Text(owned);
    });

    const std::string folder = server.Assets() + "/Server/roulettes/";
    server.Get("/content/RemoteContent/Android/skins/roulettes/:package", Access::Open,
               [folder](Call& call) { return File(folder, call.Path("package"), "application/octet-stream"); });
    server.Get("/content/Roulettes/Previews/:picture", Access::Open,
               [pictures = server.Pictures() + "/wheels/"](Call& call) { return File(pictures, call.Path("picture"), "image/png"); });
}

}  // namespace Vandrel::Server
