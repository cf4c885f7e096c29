// What a client asks before it knows its player: the remote configuration, the time, the region, the test group.
#include "core/text.h"
#include "features/levels/levels.h"

#include <cstdlib>
#include <filesystem>

namespace Vandrel::Server {

namespace {

// One file a feature, joined to one text.
std::string ConfigurationText(const Registration& server) {
    JsonValue configuration = JsonValue::Object({{"last_level", LevelTable(server).Last()}});
    for (const auto& entry : std::filesystem::directory_iterator(server.Assets() + "/Server/configuration")) {
        if (entry.path().extension() != ".json") continue;
        const std::string file = "Server/configuration/" + entry.path().filename().string();
        for (const JsonMember& member : server.ReadAsset(file).Members()) {
            const bool fits = member.value.IsBool() || member.value.IsInteger() || member.value.IsString();
            if (!fits || member.key != LowerCase(member.key))
                throw std::runtime_error(file + ": \"" + member.key + "\" must be in lower case and a text, a whole number, true or false");
            if (configuration.Has(member.key)) throw std::runtime_error(file + ": \"" + member.key + "\" stands in another file, too");
            configuration.Set(member.key, member.value);
        }
    }
    return configuration.ToText();
}

Reply Configuration(Call& call, std::string text) {
    call.Body().String("version");
    constexpr std::string_view placeholder = "{server}";
    const std::string address = "http://" + call.request.host;
    for (auto at = text.find(placeholder); at != text.npos; at = text.find(placeholder, at + address.size())) {
        text.replace(at, placeholder.size(), address);
    }
    return {200, "application/json", std::move(text), false};
}

// No service tells where a machine without a network stands: the country of its language settings, "es" in "ca_ES.UTF-8".
std::string Country() {
    for (const char* name : {"LC_ALL", "LC_MESSAGES", "LANG"}) {
        const char* value = std::getenv(name);
        const std::string text = value ? value : "";
        if (text.size() >= 5 && text[2] == '_') return LowerCase(text.substr(3, 2));
    }
    return "us";
}

Reply Region(Call&) {
    JsonValue region = JsonValue::Object({{"ip", "127.0.0.1"}, {"country_code", Country()}});
    for (const char* key : {"country_name", "region_code", "region_name", "city", "zip_code", "time_zone", "latitude", "longitude", "metro_code"}) {
        region.Set(key, "");
    }
    return Reply::Json(region);
}

}  // namespace

void ConfigurationFeature(Registration& server) {
    const auto configuration = [text = ConfigurationText(server)](Call& call) { return Configuration(call, text); };
    // Anybody may ask for the guests' one: at the first start nobody has an account yet.
    server.Post("/platform/games/:game/users/guest-user/parameters-value", Access::Open, configuration);
    server.Post("/platform/games/:game/users/:user/parameters-value", Access::Owner, configuration);
    server.Get("/platform/geoip/json", Access::Open, Region);
    server.Get("/platform/games/:game/dynamic-localizations/current", Access::Player,
               [](Call&) -> Reply { throw Refusal(404, "there are no newer texts than the game's own", "LOC_200"); });
    server.Get("/backend/users/:user/utcTime", Access::Owner, [](Call& call) {
        return Reply::Json(JsonValue::Object({{"time", UnixMilliseconds(call.now)}}));
    });
    server.Post("/backend/users/:user/campaign/postulate", Access::Owner, [](Call& call) {
        call.Body().String("lifeState");
        return Reply::Json(JsonValue::Object({{"campaign", ""}}));  // no test is running
    });
    server.Get("/help", Access::Open, [](Call&) {
        return Reply{200, "text/html; charset=utf-8",
                     "<!doctype html><title>Help</title><h1>Help</h1><p>Your game and your account live on this machine. "
                     "To delete them, delete the game's data folder.</p>"
                     "<h2 id=\"terms\">Terms</h2><p>The game is yours to play. Coins, lives and prizes exist in the game alone and "
                     "can't be exchanged for money. The shop takes play money: nobody is ever charged.</p>"
                     "<h2 id=\"privacy\">Privacy</h2><p>Your e-mail address and your progress stay on this machine. Nothing is sent "
                     "to anybody.</p>",
                     false};
    });
}

}  // namespace Vandrel::Server
