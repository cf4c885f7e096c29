// Games of four gifts a stage. A stage is drawn when it is entered and kept whole, so that what lies behind its gifts stays
// the same however often the game asks, and whatever becomes of the table meanwhile.
#include "features/levels/levels.h"
#include "features/pick_a_prize/prizes.h"

namespace Vandrel::Server {

namespace {

using Prize = PrizeTable::Prize;

// A user has at most one row in each table. A row in prize_games means that a game is under way,
// and prize, others and haul hold the JSON text that Told makes.
const char* const Tables = R"(
    CREATE TABLE IF NOT EXISTS prize_games (
        user TEXT PRIMARY KEY, stage INTEGER NOT NULL, won INTEGER NOT NULL, prize TEXT NOT NULL, others TEXT NOT NULL,
        haul TEXT NOT NULL, chances INTEGER NOT NULL) WITHOUT ROWID;
    CREATE TABLE IF NOT EXISTS prize_attempts (
        user TEXT PRIMARY KEY, next_free INTEGER NOT NULL, bought INTEGER NOT NULL, unused INTEGER NOT NULL,
        level INTEGER NOT NULL) WITHOUT ROWID;
)";

constexpr int MostDoublings = 20;  // keeps prices in bounds; nobody gets there

// The same shape goes to the client and into the prize_games columns. A changed key here must be
// changed in PrizeIn too, and games already stored would still carry the old one.
JsonValue Told(const Prize& prize) { return JsonValue::Object({{"type", NameOf(prize.resource)}, {"amount", prize.amount}}); }
JsonValue Told(const std::vector<Prize>& prizes) {
    JsonValue list = JsonValue::Array();
    for (const Prize& prize : prizes) list.Append(Told(prize));
    return list;
}
JsonValue Price(std::int64_t coins) { return JsonValue::Object({{"currency", "coins"}, {"amount", coins}}); }
Prize PrizeIn(const JsonValue& told) { return {ResourceNamed(told.String("type")), told.Integer("amount")}; }
std::vector<Prize> PrizesIn(const JsonValue& told) {
    std::vector<Prize> prizes;
    for (const JsonValue& one : told.Items()) prizes.push_back(PrizeIn(one));
    return prizes;
}

// Throws before anything is taken. Callers pay first and touch their counters afterwards, so a
// refusal leaves those as they were.
void Pay(Call& call, std::int64_t coins, const char* code) {
    if (call.Balances().Amount(Resource::Coins) < coins) throw Refusal(400, "there are not enough coins", code);
    call.Balances().Apply({{Resource::Coins, -coins}});
}

// When a player may begin a game: for free every few hours, once before each level with prizes, and for coins in between.
class Attempts {
public:
    // A user without a row keeps the zeros of the fields: the free game is open at once, nothing
    // was bought and no level's game was played.
    Attempts(Call& call, const PrizeTable& table, const LevelTable& levels) : _call(call), _table(table) {
        if (const auto row = call.database.Row("SELECT next_free, bought, unused, level FROM prize_attempts WHERE user = ?", call.user)) {
            _nextFree = row->Integer(0), _bought = row->Integer(1), _unused = row->Integer(2), _level = row->Integer(3);
        }
        // Looks at the level after the highest one won, which may not exist. With level 9 won and
        // level 10 of this type, _level 0 gives a game; once that is played _level is 10, and 10 >
        // 10 gives no second one.
        const LevelRow* next = levels.Find(Progress::HighestWon(call) + 1);
        if (next && next->type == "PickAPrize" && next->number > _level) _levelWithGame = next->number;
    }

    bool IsAllowed() const { return _unused > 0 || _levelWithGame > 0 || IsFree(); }
    JsonValue Tell() const {
        // Rounds up, so that a wait of a single tick is told as 1 second and 0 means that the free
        // game is really there.
        const std::int64_t left = IsFree() ? 0 : (_nextFree - _call.now + TicksPerSecond - 1) / TicksPerSecond;
        JsonValue told = JsonValue::Object({{"allowed", IsAllowed()}, {"nextFreeInSeconds", left}});
        // A price is told in just those cases in which Buy would take it.
        if (!IsAllowed()) told.Set("price", Price(PriceNow()));
        return told;
    }
    // Refused while any game can be begun, so bought games never pile up: _unused goes from 0 to
    // 1, and Use has to bring it back before the next purchase.
    void Buy() {
        if (IsAllowed()) throw Refusal(400, "there is a game to begin already", "ATM_100");
        Pay(_call, PriceNow(), "ATM_100");
        // _unused is the game paid for, _bought is what raises the next price. Use takes back the
        // first at once, the second with the next free game.
        ++_bought, ++_unused;
        Save();
    }
    // What was paid for goes first, then what belongs to a level: the free one is the only one that comes again.
    void Use() {
        if (_unused > 0) {
            --_unused;
        } else if (_levelWithGame > 0) {
            // Remembers the level, so that the constructor does not find its game waiting again.
            _level = _levelWithGame;
        } else if (IsFree()) {
            // The wait counts from the moment of use, not from when the game became free. Prices
            // fall back to the first one here and nowhere else.
            _nextFree = _call.now + _table.SecondsToFree() * TicksPerSecond;
            _bought = 0;
        } else {
            // Leaves before Save, so the stored row stays untouched.
            throw Refusal(400, "the next free game is some time off", "PAP_107");
        }
        Save();
    }

private:
    // A date further away than the whole time was kept by a clock that has been put back since: it counts as none.
    bool IsFree() const { return _nextFree <= _call.now || _nextFree > _call.now + _table.SecondsToFree() * TicksPerSecond; }
    // Doubles with each purchase since the last free game: a price of 50 becomes 100 after one and
    // 200 after two.
    std::int64_t PriceNow() const { return _table.AttemptPrice() << std::min<std::int64_t>(_bought, MostDoublings); }
    void Save() const {
        _call.database.Run("INSERT OR REPLACE INTO prize_attempts (user, next_free, bought, unused, level) VALUES (?, ?, ?, ?, ?)", _call.user,
                           _nextFree, _bought, _unused, _level);
    }

    Call& _call;
    const PrizeTable& _table;
    std::int64_t _nextFree = 0, _bought = 0, _unused = 0;
    std::int64_t _level = 0;          // whose game has been played
    std::int64_t _levelWithGame = 0;  // whose game waits; 0: none
};

class Game {
public:
    // Leaves the game on stage 0, which the table does not have. Load or Begin has to come before
    // anything that looks at the stage.
    Game(Call& call, const PrizeTable& table) : _call(call), _table(table) {}

    // The row itself is the sign of a game, so nothing has to be parsed to ask.
    static bool IsUnderWay(Call& call) { return call.database.Row("SELECT 1 FROM prize_games WHERE user = ?", call.user).has_value(); }

    void Load() {
        const auto row = _call.database.Row("SELECT stage, won, prize, others, haul, chances FROM prize_games WHERE user = ?", _call.user);
        if (!row) throw Refusal(404, "there is no game", "PAP_109");
        // The table may have become shorter since the game was stored. Stage 9 of a table that now
        // has 7 is taken as stage 7, because At throws beyond the end; the drawn gifts still come
        // from the row.
        _stage = std::min(int(row->Integer(0)), _table.Last());
        _drawn = {row->Integer(1) != 0, PrizeIn(JsonValue::Parse(row->Text(2))), PrizesIn(JsonValue::Parse(row->Text(3)))};
        _haul = PrizesIn(JsonValue::Parse(row->Text(4)));
        _chances = row->Integer(5);
    }
    // Resets neither haul nor chances, so it belongs on a newly made Game, where both are empty.
    void Begin() { Enter(1); }

    // Tells the outcome along with the gifts, since both were settled when the stage was entered.
    JsonValue Tell() const {
        JsonValue types = JsonValue::Array();
        for (int stage = 1; stage <= _table.Last(); ++stage) types.Append(_table.At(stage).type);
        JsonValue told = JsonValue::Object({{"stageTypes", types},
                                            {"currentStage", JsonValue::Object({{"id", _stage},
                                                                                {"stageType", Stage().type},
                                                                                {"isWinner", _drawn.isWon},
                                                                                {"obtainableReward", Told(_drawn.prize)},
                                                                                {"unobtainableRewards", Told(_drawn.others)}})},
                                            {"accumulatedRewards", Told(_haul)}});
        if (IsChanceSold()) told.Set("extraChancePrice", Price(ChancePrice()));
        return told;
    }

    void Advance() {
        if (!_drawn.isWon) throw Refusal(400, "this stage is lost", "PAP_100");
        if (IsLast()) throw Refusal(400, "this is the last stage", "PAP_105");
        // Must come before Enter, which overwrites the drawn prize. The Save inside Enter then
        // stores the haul and the new stage together.
        Add(_drawn.prize);
        Enter(_stage + 1);
    }
    // Turns the lost stage into a won one with the prize that was drawn for it; nothing is drawn
    // anew. The payment may still throw, so it comes before the changes.
    void Unlock() {
        if (_drawn.isWon) throw Refusal(400, "this stage is won", "PAP_103");
        if (!IsChanceSold()) throw Refusal(400, "there is no further chance", "PAP_102");
        Pay(_call, ChancePrice(), "PAP_102");
        _drawn.isWon = true;
        ++_chances;
        Save();
    }
    void Collect() {
        // The last stage lets go of a winner, whose prize there has yet to join the haul. Earlier
        // ones pay the haul without their own prize, and neither the first stage nor a special one
        // can be left this way.
        const bool mayGoHome = IsLast() ? _drawn.isWon : _stage > 1 && !Stage().IsSpecial();
        if (!mayGoHome) throw Refusal(400, "nobody goes home from this stage", "PAP_111");
        if (IsLast()) Add(_drawn.prize);
        std::vector<Change> changes;
        for (const Prize& prize : _haul) changes.push_back({prize.resource, prize.amount});
        _call.Balances().Apply(changes);
        // Without the row Load refuses, so the same haul cannot be collected twice, and a new game
        // may begin.
        End();
    }
    // Ends a lost game without paying: the haul goes with the row.
    void Resign() {
        if (_drawn.isWon) throw Refusal(400, "this stage is won", "PAP_101");
        End();
    }

private:
    const PrizeTable::Stage& Stage() const { return _table.At(_stage); }
    bool IsLast() const { return _stage == _table.Last(); }
    // Counts chances over the whole game, not by stage: a stage with a chance of 10 asks 40 once
    // two were bought, wherever that was.
    std::int64_t ChancePrice() const { return Stage().chance << std::min<std::int64_t>(_chances, MostDoublings); }
    // Nobody pays more than it saves.
    bool IsChanceSold() const {
        // What would be lost is this stage's prize and the haul. With 100 and 250 coins' worth, a
        // chance is sold up to a price of 350.
        std::int64_t saved = _table.Worth(_drawn.prize);
        for (const Prize& prize : _haul) saved += _table.Worth(prize);
        return ChancePrice() <= saved;
    }

    void Enter(int stage) {
        _stage = stage;
        std::mt19937 chance = _call.Chance(stage);
        _drawn = _table.Draw(stage, chance);
        // A given luck overrules the draw: "lose" loses, any other text wins. It has to stand
        // between Draw and Save so that the stored stage has it; the gifts stay as drawn.
        if (const std::string luck = _call.Luck(); !luck.empty()) _drawn.isWon = luck != "lose";
        Save();
    }
    // Keeps one entry for each resource: 100 coins and another 50 become one entry of 150.
    void Add(const Prize& prize) {
        const auto same = std::find_if(_haul.begin(), _haul.end(), [&](const Prize& one) { return one.resource == prize.resource; });
        if (same == _haul.end()) _haul.push_back(prize);
        else same->amount += prize.amount;
    }
    // Replaces the whole row, so every field must be filled by Load or Enter beforehand.
    void Save() const {
        _call.database.Run("INSERT OR REPLACE INTO prize_games (user, stage, won, prize, others, haul, chances) VALUES (?, ?, ?, ?, ?, ?, ?)",
                           _call.user, _stage, _drawn.isWon, Told(_drawn.prize).ToText(), Told(_drawn.others).ToText(), Told(_haul).ToText(),
                           _chances);
    }
    void End() const { _call.database.Run("DELETE FROM prize_games WHERE user = ?", _call.user); }

    Call& _call;
    const PrizeTable& _table;
    int _stage = 0;
    PrizeTable::Drawn _drawn{};
    std::vector<Prize> _haul;
    std::int64_t _chances = 0;  // bought in this game
};

// Shows the first prize of each featured stage, so the order in the asset matters. There is always
// one, because PrizeTable refuses a stage without prizes.
JsonValue Featured(const PrizeTable& table) {
    JsonValue rewards = JsonValue::Array();
    for (int stage = 1; stage <= table.Last(); ++stage) {
        const PrizeTable::Stage& row = table.At(stage);
        if (!row.isFeatured) continue;
        rewards.Append(JsonValue::Object({{"stageId", stage}, {"stageType", row.type}, {"reward", Told(row.prizes[0])}}));
    }
    return JsonValue::Object({{"rewards", rewards}});
}

}  // namespace

void PickAPrizeFeature(Registration& server) {
    server.Tables(Tables);
    // Read once at registration. The handlers copy the shared pointers, which keeps both tables
    // alive as long as the handlers are.
    const auto table = std::make_shared<PrizeTable>(server.ReadAsset("Server/prizes.json"));
    const auto levels = std::make_shared<LevelTable>(server);

    const char* const game = "/platform/games/:game/users/:user/pick-prize/v1";
    server.Post(game, Access::Owner, [=](Call& call) {
        // A client that names no version is let through; one that names another than the loaded
        // one is refused before it spends an attempt.
        if (const std::string version = call.Body().String("configVersion", ""); !version.empty() && version != table->Version())
            throw Refusal(400, "there is no such version", "PAP_112");
        // Has to come before Use, or a refused beginning would cost the player an attempt.
        if (Game::IsUnderWay(call)) throw Refusal(400, "a game is under way", "PAP_106");
        Attempts(call, *table, *levels).Use();
        Game begun(call, *table);
        begun.Begin();
        return Reply::Json(begun.Tell());
    });
    server.Get(game, Access::Owner, [=](Call& call) {
        Game underWay(call, *table);
        underWay.Load();
        return Reply::Json(underWay.Tell());
    });
    server.Post("/platform/games/:game/users/:user/pick-prize/v1/step", Access::Owner, [=](Call& call) {
        const std::string action = call.Body().String("action", "");
        Game underWay(call, *table);
        // Comes before the action is looked at: without a game even an unknown action is answered
        // with 404.
        underWay.Load();
        if (action == "advance") underWay.Advance();
        else if (action == "unlock") underWay.Unlock();
        else if (action == "collect") underWay.Collect();
        else if (action == "resign") underWay.Resign();
        else throw Refusal(400, "there is no such action", "PAP_104");
        return Reply();
    });
    server.Get("/platform/games/:game/users/:user/attempts/v2/pick-prize", Access::Owner,
               [=](Call& call) { return Reply::Json(Attempts(call, *table, *levels).Tell()); });
    server.Post("/platform/games/:game/users/:user/attempts/v2/pick-prize/payment", Access::Owner, [=](Call& call) {
        Attempts(call, *table, *levels).Buy();
        return Reply();
    });
    server.Get("/platform/games/:game/pick-prize/v1/featured-rewards/:version", Access::Player, [=](Call& call) {
        if (call.Path("version") != table->Version()) throw Refusal(404, "there is no such version", "PAP_112");
        return Reply::Json(Featured(*table));
    });
}

}  // namespace Vandrel::Server
