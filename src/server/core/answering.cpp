#include "core/answering.h"

#include "core/player_data.h"
#include "core/secrets.h"

#include <fstream>
#include <iterator>

namespace Vandrel::Server {

namespace {

constexpr int RequestsToRemember = 300;  // of each player, whatever their age
constexpr std::int64_t TicksToRememberRequests = 30 * 24 * 3600 * TicksPerSecond;

const char* const RequestTables = R"(
    CREATE TABLE IF NOT EXISTS requests (
        user TEXT NOT NULL, id TEXT NOT NULL, path TEXT NOT NULL, time INTEGER NOT NULL,
        type TEXT NOT NULL, body TEXT NOT NULL, PRIMARY KEY (user, id, path)) WITHOUT ROWID;
    DROP INDEX IF EXISTS requests_by_time;
    CREATE INDEX IF NOT EXISTS requests_of_player ON requests (user, time);
)";

std::vector<std::string_view> Parts(std::string_view path) {
    std::vector<std::string_view> parts;
    while (!path.empty()) {
        path.remove_prefix(1);  // the slash
        auto end = std::min(path.find('/'), path.size());
        parts.push_back(path.substr(0, end));
        path.remove_prefix(end);
    }
    if (!parts.empty() && parts.back().empty()) parts.pop_back();  // a slash at the end means nothing
    return parts;
}

int HexDigit(char c) {
    if (c >= '0' && c <= '9') return c - '0';
    c |= 0x20;
    return c >= 'a' && c <= 'f' ? c - 'a' + 10 : -1;
}

std::string Decoded(std::string_view part) {
    std::string text;
    for (std::size_t i = 0; i < part.size(); ++i) {
        if (part[i] != '%') {
            text += part[i];
            continue;
        }
        int high = i + 2 < part.size() ? HexDigit(part[i + 1]) : -1;
        int low = i + 2 < part.size() ? HexDigit(part[i + 2]) : -1;
        if (high < 0 || low < 0) throw BadInput("a broken % sign in the path");
        text += static_cast<char>(high * 16 + low);
        i += 2;
    }
    if (text == "." || text == ".." || std::any_of(text.begin(), text.end(), [](unsigned char c) { return c < 0x20 || c == 0x7f; })) {
        throw BadInput("the path has a part that names nothing");
    }
    return text;
}

// The client takes any error that holds this name for a demand to update itself.
constexpr std::string_view UpdateDemand = "Jxv-Required-Version";

Reply ErrorReply(int status, std::string message, const std::string& code = "") {
    if (message.find(UpdateDemand) != message.npos) message = "bad input";
    JsonValue body = JsonValue::Object({{"error", message}});
    if (!code.empty()) {
        body.Set("code", code);
        body.Set("message", message);
    }
    return {status, "application/json", body.ToText(), false};
}

}  // namespace

const std::string& Call::Path(std::string_view name) const {
    for (auto& [key, value] : _path) {
        if (key == name) return value;
    }
    throw std::logic_error("the endpoint's path has no part :" + std::string(name));
}

std::int64_t Call::PathNumber(std::string_view name) const {
    const std::string& text = Path(name);
    if (text.empty() || text.size() > 15 || text.find_first_not_of("0123456789", text[0] == '-') != text.npos || text == "-") {
        throw BadInput("\"" + std::string(name) + "\" must be a whole number");
    }
    return std::stoll(text);
}

std::string Call::Query(const std::string& name, std::string_view otherwise) const {
    auto found = request.query.find(name);
    return found == request.query.end() ? std::string(otherwise) : found->second;
}

std::mt19937 Call::Chance(std::int64_t of) const {
    std::uint64_t mixed = _seed ^ (static_cast<std::uint64_t>(now) * 0x9E3779B97F4A7C15u) ^ (static_cast<std::uint64_t>(of) * 0xC2B2AE3D27D4EB4Fu);
    for (const char c : request.path) mixed = (mixed ^ static_cast<unsigned char>(c)) * 0x100000001B3u;
    return std::mt19937(static_cast<std::uint32_t>(mixed ^ mixed >> 32));
}

std::string Call::Luck() const {
    if (_luck.empty()) return "";
    const std::string next = _luck.front();
    _luck.pop_front();
    return next;
}

const std::string& Call::Aside(const std::string& name, std::function<std::string()> work) const {
    const auto found = done.find(name);
    if (found == done.end()) throw Postponed{name, std::move(work)};
    return found->second;
}

const JsonValue& Call::Body() const {
    if (!_body) {
        _body = JsonValue::Parse(request.body);
        if (!_body->IsObject() && !_body->IsArray()) throw BadInput("the body must be a JSON object or array");
    }
    return *_body;
}

JsonValue Registration::ReadAsset(const std::string& path) const {
    std::ifstream file(Assets() + "/" + path, std::ios::binary);
    if (!file) throw JsonError(path, 1, "the file is missing");
    const std::string text{std::istreambuf_iterator<char>(file), {}};
    return JsonValue::ParseWithComments(text, path);
}

struct Answering::Endpoint {
    std::string method;
    std::string path;  // keeps the text that the parts show
    std::vector<std::string_view> parts;
    Access access;
    Handler handler;

    Endpoint(std::string method, std::string path, Access access, Handler handler)
        : method(std::move(method)), path(std::move(path)), access(access), handler(std::move(handler)) {}
};

class Answering::Registrar : public Registration {
public:
    explicit Registrar(Answering& server) : _server(server) {}

    const std::string& Assets() const override { return _server._folders.assets; }
    const std::string& Data() const override { return _server._folders.data; }
    const std::string& Pictures() const override { return _server._folders.pictures; }
    void Tables(const char* statements) override { _server._database.Script(statements); }
    void Endpoint(const char* method, const char* path, Access access, Handler handler) override {
        _server._endpoints.emplace_back(method, path, access, std::move(handler));
    }

private:
    Answering& _server;
};

Answering::Answering(Folders folders, std::function<std::int64_t()> now, std::uint64_t seed, const std::vector<Feature>& features)
    : _folders(std::move(folders)), _now(std::move(now)), _seed(seed ? seed : std::random_device()()),
      _goesOnWithCopy(MendPlayerData(_folders.data + "/players.sqlite")), _database(_folders.data + "/players.sqlite") {
    Registrar registrar(*this);
    _economy = Economy::From(registrar.ReadAsset("Server/economy.json"));

    Transaction transaction(_database, true);
    _database.Script(RequestTables);
    _database.Script(Tokens::Tables);
    Ledger::MakeTables(_database);
    for (Feature feature : features) feature(registrar);
    ForgetOldRequests();
    transaction.Commit();

    for (Endpoint& endpoint : _endpoints) endpoint.parts = Parts(endpoint.path);
}

Answering::~Answering() = default;

const Answering::Endpoint* Answering::Find(const Request& request, Call::PathParts& path) const {
    if (request.path.empty() || request.path[0] != '/') throw BadInput("the path must begin with a slash");
    const auto parts = Parts(request.path);
    const Endpoint* best = nullptr;
    for (const Endpoint& endpoint : _endpoints) {
        if (endpoint.parts.size() != parts.size() || endpoint.method != request.method) continue;
        bool fits = true;
        for (std::size_t i = 0; i < parts.size() && fits; ++i) {
            fits = endpoint.parts[i][0] == ':' ? !parts[i].empty() : endpoint.parts[i] == parts[i];
        }
        if (fits) {  // the one registered first wins, so a fixed name goes before ":any"
            best = &endpoint;
            break;
        }
    }
    if (!best) throw Refusal(404, "no such path");
    for (std::size_t i = 0; i < parts.size(); ++i) {
        if (best->parts[i][0] == ':') path.emplace_back(best->parts[i].substr(1), Decoded(parts[i]));
    }
    return best;
}

Reply Answering::Answer(const Request& request) {
    try {
        return Work(request);
    } catch (const Refusal& refusal) {
        return ErrorReply(refusal.status, refusal.what(), refusal.code);
    } catch (const JsonError& error) {
        return ErrorReply(400, error.what());
    } catch (const CannotKeepData& error) {
        std::fprintf(stderr, "server: %s\n", error.what());
        return ErrorReply(507, "the server can't keep anything; its log says why");
    } catch (const std::exception& error) {
        std::fprintf(stderr, "server: %s %s failed: %s\n", request.method.c_str(), request.path.c_str(), error.what());
        return ErrorReply(500, "the server failed; its log says why");
    }
}

void Answering::SetLuck(const std::vector<std::string>& ofTheNextDraws) {
    std::lock_guard lock(_mutex);
    _luck.assign(ofTheNextDraws.begin(), ofTheNextDraws.end());
}

Reply Answering::Work(const Request& request) {
    Call::PathParts path;
    const Endpoint& endpoint = *Find(request, path);
    // Some answers to a GET are drawn by chance: its client names the request, too, and gets the same one again.
    const bool writes = request.method != "GET" || !request.requestId.empty();
    std::map<std::string, std::string> done;
    while (true) {
        try {
            std::lock_guard lock(_mutex);
            try {
                return WorkOnce(request, endpoint, path, done, writes);
            } catch (const DatabaseBusy&) {
                return WorkOnce(request, endpoint, path, done, true);  // another process wrote between our reading and writing
            }
        } catch (const Call::Postponed& work) {
            std::lock_guard oneByOne(_aside);  // the same machine draws the game
            done[work.name] = work.work();
        }
    }
}

Reply Answering::WorkOnce(const Request& request, const Endpoint& endpoint, const Call::PathParts& path,
                          const std::map<std::string, std::string>& done, bool writes) {
    const std::int64_t now = _now();
    Transaction transaction(_database, writes);
    std::string user;
    if (endpoint.access != Access::Open) {
        user = Tokens::OwnerOf(_database, request.token, TokenKind::Access);
        if (user.empty()) throw Refusal(401, "the access token is missing or not valid");
    }
    Call call(request, _database, _economy, now, user, path, _seed, _luck);
    call.done = done;
    if (endpoint.access == Access::Owner && call.Path("user") != user) throw Refusal(403, "the access token belongs to another player");

    const bool repeatable = writes && !user.empty() && !request.requestId.empty();
    if (repeatable) {
        if (request.requestId.size() > 100) throw BadInput("the request id is too long");
        auto before = _database.Row("SELECT type, body FROM requests WHERE user = ? AND id = ? AND path = ?", user, request.requestId, request.path);
        if (before) return {200, before->Text(0), before->Text(1), false};
    }
    Reply reply = endpoint.handler(call);
    if (reply.status >= 400) return reply;  // as if it were thrown: nothing is changed, and a repeated request is asked anew
    if (repeatable && !reply.secret) {
        if (++_remembered % 1000 == 0) ForgetOldRequests();
        _database.Run("INSERT INTO requests (user, id, path, time, type, body) VALUES (?, ?, ?, ?, ?, ?)", user, request.requestId, request.path, now,
                      reply.type, reply.body);
    }
    transaction.Commit();
    return reply;
}

// But never a player's last ones, however old: after months away a game still sends again what it was unsure of, perhaps
// only at its second start.
void Answering::ForgetOldRequests() {
    for (const DatabaseRow& user : _database.Rows("SELECT DISTINCT user FROM requests")) {
        const auto kept =
            _database.Row("SELECT time FROM requests WHERE user = ? ORDER BY time DESC LIMIT 1 OFFSET ?", user.Text(0), RequestsToRemember - 1);
        if (!kept) continue;
        _database.Run("DELETE FROM requests WHERE user = ? AND time < ?", user.Text(0), std::min(kept->Integer(0), _now() - TicksToRememberRequests));
    }
}

}  // namespace Vandrel::Server
