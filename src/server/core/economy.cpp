/*
 * Reads the rules of the economy from JSON and keeps each player's balances in one database row. A
 * Ledger loads the row and works out the lives gained since; a player without a row needs Open
 * first. Changes are made in memory and written together at the end of Open or Apply. Lives gained
 * by mere loading aren't saved, but the next load reckons them again from the same stored
 * deadline. Times are in ticks, ten million to a second.
 */
#include "core/economy.h"

#include "core/message.h"

namespace Vandrel::Server {

namespace {

constexpr std::int64_t LargestAmount = 2'000'000'000;  // clients read amounts into 32 bits
constexpr std::int64_t RefilledByTime = -1;            // stands in the place of the next life's time
// In the order of the enum Resource, whose values are the indices here and in the amounts. The
// columns of balances follow the same order.
constexpr const char* ResourceNames[] = {"coins", "lives", "bombPowerUp", "rightAnswerPowerUp", "noAds"};

bool SameWithoutCase(std::string_view a, std::string_view b) {
    return std::equal(a.begin(), a.end(), b.begin(), b.end(), [](unsigned char x, unsigned char y) { return std::tolower(x) == std::tolower(y); });
}

}  // namespace

const char* NameOf(Resource resource) { return ResourceNames[static_cast<int>(resource)]; }

Resource ResourceNamed(std::string_view name) {
    for (int i = 0; i < ResourceCount; ++i) {
        if (SameWithoutCase(name, ResourceNames[i])) return static_cast<Resource>(i);
    }
    throw BadInput("no such resource");
}

std::vector<Change> ThingsIn(const JsonValue& data) {
    std::vector<Change> things;
    for (const JsonMember& one : data.Members()) {
        try {
            things.push_back({ResourceNamed(one.key), one.value.AsInteger()});
        } catch (const Refusal& unknown) {
            // ResourceNamed knows nothing of the asset, so its refusal is turned into an error
            // that belongs to this value.
            throw one.value.Wrong("\"" + one.key + "\": " + unknown.what());
        }
        if (things.back().amount < 1) throw one.value.Wrong("\"" + one.key + "\" must be 1 or more");
    }
    return things;
}

Economy Economy::From(const JsonValue& data) {
    Economy economy;
    for (int i = 0; i < ResourceCount; ++i) {
        economy.initial[i] = data.At("initial").Integer(ResourceNames[i]);
        if (economy.initial[i] < 0) throw data.At("initial").Wrong("no amount is below 0");
    }
    economy.fullLives = data.At("lives").Integer("full");
    economy.secondsPerLife = data.At("lives").Integer("secondsPerLife");
    if (economy.fullLives < 1 || economy.secondsPerLife < 1) throw data.At("lives").Wrong("\"full\" and \"secondsPerLife\" must be positive");
    return economy;
}

void Ledger::MakeTables(Database& database) {
    database.Script(R"(
        CREATE TABLE IF NOT EXISTS balances (
            user TEXT PRIMARY KEY, coins INTEGER NOT NULL, lives INTEGER NOT NULL, bombs INTEGER NOT NULL,
            right_answers INTEGER NOT NULL, ad_free_until INTEGER NOT NULL, next_life INTEGER NOT NULL) WITHOUT ROWID;
    )");
    // Older data lacks it.
    if (!database.Row("SELECT 1 FROM pragma_table_info('balances') WHERE name = 'written'"))
        database.Script("ALTER TABLE balances ADD COLUMN written INTEGER NOT NULL DEFAULT 0");
}

Ledger::Ledger(Database& database, const Economy& economy, std::string user, std::int64_t now)
    : _database(database), _economy(economy), _user(std::move(user)), _now(now) {
    auto row = _database.Row("SELECT coins, lives, bombs, right_answers, ad_free_until, next_life, written FROM balances WHERE user = ?", _user);
    // Without a row all amounts stay 0.
    if (!row) return;
    for (int i = 0; i < ResourceCount; ++i) _amounts[i] = row->Integer(i);
    _nextLife = row->Integer(ResourceCount);
    // Written in the future: the clock was put back since, and the time without advertisements with it.
    if (const std::int64_t back = row->Integer(ResourceCount + 1) - _now; back > 0) _amounts[static_cast<int>(Resource::NoAds)] -= back;
    Refill();
}

void Ledger::Open() {
    for (int i = 0; i < ResourceCount; ++i) _amounts[i] = _economy.initial[i];
    auto& adFreeUntil = _amounts[static_cast<int>(Resource::NoAds)];
    // The asset gives seconds, the ledger keeps the tick at which they end: 60 becomes now +
    // 600'000'000.
    adFreeUntil = adFreeUntil > 0 ? _now + adFreeUntil * TicksPerSecond : 0;
    _nextLife = 0;
    Refill();
    Save();
}

void Ledger::Refill() {
    auto& lives = _amounts[static_cast<int>(Resource::Lives)];
    if (lives >= _economy.fullLives) {
        // Drops a running deadline but leaves RefilledByTime as it is, since -1 is already below
        // 0.
        _nextLife = std::min<std::int64_t>(_nextLife, 0);
        return;
    }
    const std::int64_t interval = _economy.secondsPerLife * TicksPerSecond;
    // A deadline further away than one interval means that the clock was put back.
    if (_nextLife <= 0 || _nextLife > _now + interval) _nextLife = _now + interval;
    if (_now < _nextLife) return;
    // With 5 full lives and 1800 seconds each, take 2 lives and a deadline 2000 seconds ago: 2000
    // / 1800 + 1 = 2 gained, so 4 lives. The deadline moves on by 3600 seconds and lies 1600
    // ahead, so the time already waited counts.
    const std::int64_t gained = (_now - _nextLife) / interval + 1;
    lives = std::min(_economy.fullLives, lives + gained);
    _nextLife = lives < _economy.fullLives ? _nextLife + gained * interval : RefilledByTime;
}

std::int64_t Ledger::Amount(Resource resource) const {
    const std::int64_t amount = _amounts[static_cast<int>(resource)];
    if (resource != Resource::NoAds) return amount;
    // Rounded up, so that a single tick left still shows as 1 second and 0 means that it is over.
    return amount <= _now ? 0 : (amount - _now + TicksPerSecond - 1) / TicksPerSecond;
}

std::int64_t Ledger::Room(Resource resource) const {
    return resource == Resource::NoAds ? LargestAmount : std::max<std::int64_t>(0, LargestAmount - Amount(resource));
}

std::int64_t Ledger::SecondsToNextLife() const {
    return _nextLife <= 0 ? 0 : std::max<std::int64_t>(1, (_nextLife - _now + TicksPerSecond - 1) / TicksPerSecond);
}

// Each change sees the result of those before it: with 0 coins, +5 then -5 passes, while -5 then
// +5 is refused. A refusal halfway leaves the row untouched but not the amounts in memory, so this
// ledger shouldn't be used after one.
void Ledger::Apply(const std::vector<Change>& changes) {
    for (const Change& change : changes) {
        // Checked before any sum, which keeps the additions and the products with TicksPerSecond
        // far inside 64 bits.
        if (change.amount > LargestAmount || change.amount < -LargestAmount) throw BadInput("amount out of range");
        const std::int64_t amount = Amount(change.resource) + change.amount;
        if (amount < 0) throw Refusal(409, std::string("not enough ") + NameOf(change.resource));
        if (amount > LargestAmount && change.resource != Resource::NoAds) throw Refusal(409, std::string("too many ") + NameOf(change.resource));
        auto& stored = _amounts[static_cast<int>(change.resource)];
        if (change.resource == Resource::NoAds) {
            // New time is added to what is left, or counts from now when none is. Too much is cut
            // to the largest amount, not refused as for the other resources. Spending a last
            // second that was rounded up may put the end before now, which reads as 0.
            stored = std::min(std::max(stored, _now) + change.amount * TicksPerSecond, _now + LargestAmount * TicksPerSecond);
        } else {
            stored = amount;
        }
        if (change.resource == Resource::Lives) {
            // Spending a life clears the mark, so that GiveLifeBack sees only a refill that came
            // afterwards.
            if (change.amount < 0 && _nextLife == RefilledByTime) _nextLife = 0;
            Refill();
        }
    }
    Save();
}

void Ledger::GiveLifeBack() {
    if (_nextLife != RefilledByTime) Apply({{Resource::Lives, 1}});
}

void Ledger::Save() const {
    // Replaces the whole row. The time of writing lets the next load notice that the clock was put
    // back.
    _database.Run(
        "INSERT OR REPLACE INTO balances (user, coins, lives, bombs, right_answers, ad_free_until, next_life, written) VALUES (?, ?, ?, ?, ?, ?, ?, ?)",
        _user, _amounts[0], _amounts[1], _amounts[2], _amounts[3], _amounts[4], _nextLife, _now);
}

}  // namespace Vandrel::Server
