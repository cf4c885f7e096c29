// What a client asks before it knows its player: the remote configuration, the time, the region, the test group.
#include "core/feature.h"
#include "core/text.h"

#include <cstdlib>
#include <filesystem>

namespace Vandrel::Server {

namespace {

// One file a feature, joined to one text.
std::string ConfigurationText(const Registration& server) {
    JsonValue configuration = JsonValue::Object();
    for (const auto& entry : std::filesystem::directory_iterator(server.Assets() + "/Server/configuration")) {
        if (entry.path().extension() != ".json") continue;
        const std::string file = "Server/configuration/" + entry.path().filename().string();
        for (const JsonMember& member : server.ReadAsset(file).Members()) {
            const bool fits = member.value.IsBool() || member.value.IsInteger() || member.value.IsString();
            if (!fits || member.key != LowerCase(member.key))
                throw member.value.Wrong("\"" + member.key + "\" must be in lower case and a text, a whole number, true or false");
            if (configuration.Has(member.key)) throw member.value.Wrong("\"" + member.key + "\" stands in another file, too");
            configuration.Set(member.key, member.value);
        }
    }
    return configuration.ToText();
}

Reply Configuration(Call& call, const std::string& text) {
    call.Body().String("version");
    return {200, "application/json", Replaced(text, "{server}", "http://" + call.request.host), false};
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

// Where a player finds what the help page tells him to delete: the game keeps its own things beside the server's.
std::string DataFolder(const Registration& server) {
    const std::filesystem::path data = std::filesystem::absolute(server.Data());
    const std::string folder = (data.filename() == "server" ? data.parent_path() : data).string();
    return Replaced(Replaced(folder, "&", "&amp;"), "<", "&lt;");
}

std::string HelpPage(const JsonValue& texts, const std::string& folder, const std::string& language) {
    const auto say = [&](const std::string& key) { return InLanguage(texts.At(key), language); };
    std::string page = "<!doctype html><meta charset=\"utf-8\"><meta name=\"viewport\" content=\"width=device-width\"><title>" + say("help_title") +
                       "</title><style>body{font:1.2em/1.5 sans-serif;max-width:32em;margin:2em auto;padding:0 1em;color:#2f1b5c;background:#fff8e7}"
                       "</style>";
    for (const std::string part : {"help", "terms", "privacy"})
        page += "<h2 id=\"" + part + "\">" + say(part + "_title") + "</h2><p>" + say(part) +
                (part == "help" ? "<br><code>" + folder + "</code></p>" : "</p>");
    return page;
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
    const JsonValue texts = server.ReadAsset("Server/texts.json");
    std::map<std::string, std::string> pages{{"en", HelpPage(texts, DataFolder(server), "en")}};
    for (const JsonMember& text : texts.At("help").Members()) pages[text.key] = HelpPage(texts, DataFolder(server), text.key);
    server.Get("/help", Access::Open, [pages](Call& call) {
        const auto own = pages.find(call.Query("language"));
        return Reply{200, "text/html; charset=utf-8", own == pages.end() ? pages.at("en") : own->second, false};
    });
}

}  // namespace Vandrel::Server
