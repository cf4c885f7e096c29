#include "features/levels/levels.h"

namespace Vandrel::Server {

namespace {

constexpr int MostStars = 3;

const char* const Tables = R"(
    CREATE TABLE IF NOT EXISTS progress (user TEXT PRIMARY KEY, highest INTEGER NOT NULL, last INTEGER NOT NULL) WITHOUT ROWID;
    CREATE TABLE IF NOT EXISTS stars (
        user TEXT NOT NULL, level INTEGER NOT NULL, stars INTEGER NOT NULL, PRIMARY KEY (user, level)) WITHOUT ROWID;
)";

void KeepBestStars(Call& call, std::int64_t level, std::int64_t stars) {
    if (stars < 0 || stars > MostStars) throw BadInput("a level has 0 to 3 stars");
    call.database.Run("INSERT INTO stars (user, level, stars) VALUES (?, ?, ?) ON CONFLICT DO UPDATE SET stars = max(stars, excluded.stars)",
                      call.user, level, stars);
}

std::int64_t LevelNumber(const JsonValue& value) {  // clients send it as a number or as a text
    if (value.IsNumber()) return value.AsInteger();
    const std::string& text = value.AsString();
    if (text.empty() || text.size() > 9 || text.find_first_not_of("0123456789") != text.npos) throw BadInput("the level must be a whole number");
    return std::stoll(text);
}

Reply WinLevel(Call& call, const LevelTable& table, bool hasPrizes) {
    const std::int64_t level = LevelNumber(call.Body().At("currentLevel"));
    // A level may come before the one under it: that report can have been lost with the connection.
    if (!table.Find(level)) throw BadInput("there is no such level to win");
    call.database.Run(
        "INSERT INTO progress (user, highest, last) VALUES (?1, ?2, ?2) "
        "ON CONFLICT DO UPDATE SET highest = max(highest, excluded.highest), last = excluded.last",
        call.user, level);
    KeepBestStars(call, level, call.Body().Integer("starsCollected", 0));
    const bool tookLife = !(hasPrizes && table.Find(level)->type == "PickAPrize") && !call.Body().Bool("hasInfiniteLives", false);
    if (tookLife) call.Balances().GiveLifeBack();
    return {};
}

Reply Stars(Call& call, const LevelTable& table) {
    JsonValue list = JsonValue::Array();
    for (auto& row : call.database.Rows("SELECT level, stars FROM stars WHERE user = ? ORDER BY level", call.user)) {
        const LevelRow* level = table.Find(row.Integer(0));
        if (level) list.Append(JsonValue::Object({{"levelId", level->number}, {"starsAmount", row.Integer(1)}, {"boardId", level->map}}));
    }
    return Reply::Json(JsonValue::Object({{"LevelStars", list}}));
}

// Clients refuse the whole table for one wrong word.
void Check(const JsonValue& level) {
    const auto oneOf = [&](const char* key, std::initializer_list<std::string_view> known) {
        if (std::find(known.begin(), known.end(), level.String(key)) == known.end())
            throw level.At(key).Wrong(std::string(key) + " has an unknown name");
    };
    oneOf("levelType", {"Streak", "Topic", "Rescue", "PickAPrize", "HexLevel", "HexChained"});
    oneOf("rescueCategory", {"", "Geography", "Science", "History", "Sport", "Art", "Entertainment"});
    oneOf("difficulty", {"", "easiest"});
    if (level.Integer("questionsQty") < 1 || level.Integer("retries") < 0) throw level.Wrong("questionsQty must be 1 or more, retries 0 or more");
    const std::int64_t time = level.Integer("time", 0);
    if (level.String("levelType") == "Rescue" && (level.String("rescueCategory").empty() || time < 1)) {
        throw level.Wrong("a rescue level needs a category and a time");
    }
}

// The gates that ask for stars, as the clients get them. Nobody may stand before one that can't be opened.
std::string Gates(const Registration& server, const LevelTable& table) {
    const JsonValue gates = server.ReadAsset("Levels/gates.json");
    std::int64_t closedUpTo = 0;
    for (const JsonValue& gate : gates.At("paywalls").Items()) {
        const std::int64_t from = gate.Integer("fromLevel"), at = gate.Integer("atLevel"), required = gate.Integer("requiredStars");
        const auto fail = [&gate](const std::string& what) { throw gate.Wrong("this gate " + what); };
        if (!table.Find(from) || !table.Find(at) || from > at) fail("counts levels that aren't there");
        if (from <= closedUpTo) fail("shares levels with the one before");
        closedUpTo = at;
        // The gate's own level can't be played before it opens.
        std::int64_t least = 0, most = 0;
        for (std::int64_t level = from; level < at; ++level) {
            const bool isMap = table.Find(level)->type == "HexLevel";
            least += isMap ? 1 : MostStars;
            most += table.Find(level)->type == "HexChained" ? 1 : MostStars;
        }
        if (required < 1 || required > most) fail("asks for " + std::to_string(required) + " stars of " + std::to_string(most));
        if (required <= least) fail("is always open");
    }
    return gates.ToText();
}

}  // namespace

LevelTable::LevelTable(const Registration& server) {
    const JsonValue data = server.ReadAsset("Levels/levels.json");
    for (const JsonValue& map : data.At("maps").Items()) {
        map.String("world", "");
        map.Bool("hasBoss", false);
        for (const JsonValue& level : map.At("levels").Items()) {
            const std::int64_t number = level.Integer("level");
            if (number != Last() + 1) throw level.Wrong("level " + std::to_string(number) + " follows level " + std::to_string(Last()));
            Check(level);
            _levels.push_back({number, map.Integer("map"), level.String("chest", ""), level.String("levelType"), level.Real("hardness", 0)});
        }
    }
    _text = data.ToText();
}

const LevelRow* LevelTable::Find(std::int64_t number) const { return number < 1 || number > Last() ? nullptr : &_levels[number - 1]; }

std::int64_t Progress::HighestWon(Call& call) {
    auto row = call.database.Row("SELECT highest FROM progress WHERE user = ?", call.user);
    return row ? row->Integer(0) : 0;
}

std::int64_t Progress::LastReported(Call& call) {
    auto row = call.database.Row("SELECT last FROM progress WHERE user = ?", call.user);
    return row ? row->Integer(0) : 0;
}

void LevelsFeature(Registration& server) {
    server.Tables(Tables);
    auto table = std::make_shared<LevelTable>(server);
    // A level with prizes is free; while they are switched off it is played like the others, for a life.
    const bool hasPrizes = server.ReadAsset("Server/configuration/pick_a_prize.json").Bool("pickaprize_feature", false);

    server.Get("/backend/users/:user/maps/configuration", Access::Owner, [table](Call&) {
        return Reply{200, "application/json", table->Text(), false};
    });
    server.Get("/backend/paywallConfig", Access::Player, [gates = Gates(server, *table)](Call&) {
        return Reply{200, "application/json", gates, false};
    });
    server.Get("/backend/users/:user/getUserLevel", Access::Owner, [](Call& call) {
        const std::int64_t highest = Progress::HighestWon(call);
        return Reply::Text(std::to_string(highest == 0 ? 0 : highest + 1));
    });
    server.Post("/backend/users/:user/winLevel/v4", Access::Owner, [table, hasPrizes](Call& call) { return WinLevel(call, *table, hasPrizes); });
    server.Get("/backend/users/:user/stars", Access::Owner, [table](Call& call) { return Stars(call, *table); });
    server.Post("/backend/users/:user/stars", Access::Owner, [table](Call& call) {
        const std::int64_t level = call.Body().Integer("levelId");
        if (!table->Find(level)) throw BadInput("there is no such level");
        KeepBestStars(call, level, call.Body().Integer("starsAmount"));
        return Reply();
    });
}

}  // namespace Vandrel::Server
