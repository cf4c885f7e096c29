// What happens to players whose data is damaged, whose clock jumps, or whose machine has other programs that misbehave.
#include "json/value.h"
#include "server/local_server.h"

#include <gtest/gtest.h>
#include <httplib.h>

#include <sys/resource.h>

#include <csignal>
#include <filesystem>
#include <fstream>
#include <thread>

using Vandrel::JsonValue;
using Vandrel::Server::LocalServer;
namespace fs = std::filesystem;

namespace {

constexpr std::int64_t TicksPerDay = 86400 * 10'000'000LL;

// A player with a server of the game's own, both of which can end and begin again.
class Hardship : public testing::Test {
protected:
    void SetUp() override {
        fs::remove_all(_folder);
        Start();
        const JsonValue account = Send("POST", "/platform/games/any/accounts");
        _token = account.String("accessToken");
        _user = account.String("accountId");
    }
    void TearDown() override {
        _server.reset();
        fs::remove_all(_folder);
    }

    void Start() {
        _server.reset();
        _server = std::make_unique<LocalServer>(
            Vandrel::Server::LocalServerSettings{.data = _folder, .assets = HOUSE_ASSETS, .now = [this] { return _now.load(); }});
    }
    JsonValue Send(const std::string& method, const std::string& path, const std::string& body = "", const std::string& id = "") {
        httplib::Client client("127.0.0.1", _server->Port());
        httplib::Request request;
        request.method = method;
        request.path = path;
        request.body = body;
        request.headers = {{"Authorization", "Bearer " + _token}};
        if (!id.empty()) request.set_header("Jxv-Request-Id", id);
        const auto result = client.send(request);
        EXPECT_TRUE(result && result->status == 200) << method << " " << path << ": " << (result ? result->body : "no answer");
        return result && result->status == 200 ? JsonValue::Parse(result->body) : JsonValue::Object();
    }
    std::int64_t Owns(const std::string& what) { return Send("GET", "/backend/users/" + _user + "/economy").At("capitals").Integer(what); }
    void Change(const std::string& what, int amount, const std::string& id = "") {
        Send("PUT", "/platform/games/any/users/" + _user + "/resources/updates",
             R"([{"name":")" + what + R"(","action":"INCREMENT","amount":)" + std::to_string(amount) + "}]", id);
    }
    std::string ChestOf(const std::string& query) {
        return Send("GET", "/platform/games/any/event-reward/QUESTION_REWARD" + query).At("reward").String("name");
    }
    // Whether the server hangs up before it has taken 64 MB of the second text.
    bool EndsThis(const std::string& begin, const std::string& more) {
        const int connection = Connect();
        bool open = send(connection, begin.data(), begin.size(), MSG_NOSIGNAL) > 0;
        for (std::size_t sent = 0; open && sent < 64 << 20; sent += more.size()) open = send(connection, more.data(), more.size(), MSG_NOSIGNAL) > 0;
        close(connection);
        return !open;
    }
    int Connect() {
        const int connection = socket(AF_INET, SOCK_STREAM, 0);
        sockaddr_in address{};
        address.sin_family = AF_INET;
        address.sin_port = htons(_server->Port());
        address.sin_addr.s_addr = htonl(INADDR_LOOPBACK);
        EXPECT_EQ(connect(connection, reinterpret_cast<sockaddr*>(&address), sizeof address), 0);
        return connection;
    }

    const std::string _folder = testing::TempDir() + "hardship-" + std::to_string(getpid());
    std::atomic<std::int64_t> _now = 638'400'000'000'000'000;  // some day of 2024
    std::unique_ptr<LocalServer> _server;
    std::string _token, _user;
};

TEST_F(Hardship, DamagedDataGivesWayToWhatTheLastGoodStartFound) {
    const std::string file = _folder + "/players.sqlite";
    const auto damage = [&](std::streamoff from, std::size_t bytes) {
        _server.reset();
        std::fstream(file, std::ios::in | std::ios::out | std::ios::binary).seekp(from) << std::string(bytes, 'x');
    };
    Change("coins", 40);
    Start();
    Change("coins", 5);  // since then
    damage(0, 64);
    Start();
    EXPECT_TRUE(_server->PlayerDataWasRestored());
    EXPECT_EQ(Owns("coins"), 340);
    EXPECT_TRUE(fs::exists(file + ".unreadable"));
    damage(4 * 4096, 4096);  // a page in the middle
    Start();
    EXPECT_EQ(Owns("coins"), 340);
    _server.reset();
    fs::remove(file);  // as a kill leaves it that comes while it is put aside
    std::ofstream(file + "-wal") << "its log";
    Start();
    EXPECT_EQ(Owns("coins"), 340);
    EXPECT_TRUE(fs::exists(file + ".unreadable"));
    _server.reset();
    fs::resize_file(file, 0);
    Start();
    EXPECT_EQ(Owns("coins"), 340);
    Start();
    EXPECT_FALSE(_server->PlayerDataWasRestored());

    damage(0, 64);
    fs::remove(file + ".copy");
    Start();  // with nothing left it still begins
    EXPECT_FALSE(_server->PlayerDataWasRestored());
}

TEST_F(Hardship, ARequestFromBeforeAMonthAwayCountsOnceAlsoAtTheSecondStart) {
    Change("coins", 40, "unsure");
    _now += 31 * TicksPerDay;
    Start();
    Change("coins", 1, "another");
    Start();
    Change("coins", 40, "unsure");
    EXPECT_EQ(Owns("coins"), 341);
}

TEST_F(Hardship, TimeWithoutAdvertisementsOutlivesAWrongClockByWhatWasBought) {
    _now += 74 * 365 * TicksPerDay;
    Change("noAds", 3600);
    _now -= 74 * 365 * TicksPerDay;
    EXPECT_EQ(Owns("noAds"), 3600);
    Change("noAds", 3600);
    EXPECT_EQ(Owns("noAds"), 7200);
    _now += 7000 * 10'000'000LL;
    EXPECT_EQ(Owns("noAds"), 200);
}

TEST_F(Hardship, TheChestIsThatOfTheLevelWhoseReportIsStillOnItsWay) {
    Send("POST", "/backend/users/" + _user + "/winLevel/v4", R"({"currentLevel":"4"})");  // a replay
    EXPECT_NE(ChestOf("?level=6"), ChestOf("")) << "the example has lost its point: both levels pay the same";
    EXPECT_EQ(ChestOf("?level=6"), "CHEST_M");
    EXPECT_EQ(ChestOf("?level=nonsense"), "CHEST_S");
}

TEST_F(Hardship, AFullDiskIsCalledThat) {
    rlimit before{};
    getrlimit(RLIMIT_FSIZE, &before);
    const auto limit = [&](rlim_t bytes) {
        const rlimit now{bytes, before.rlim_max};
        setrlimit(RLIMIT_FSIZE, &now);
    };
    signal(SIGXFSZ, SIG_IGN);
    httplib::Client client("127.0.0.1", _server->Port());
    limit(4096);
    const auto answer = client.Post("/platform/games/any/accounts", "", "application/json");
    std::string said;
    try {
        LocalServer({.data = _folder + "/second", .assets = HOUSE_ASSETS});
    } catch (const Vandrel::Server::CannotKeepData& fault) {
        said = fault.what();
    }
    LocalServer patient({.data = _folder + "/second", .assets = HOUSE_ASSETS, .waitsForRoom = true});
    const auto ask = [&] {
        const auto told = httplib::Client("127.0.0.1", patient.Port()).Post("/platform/games/any/accounts", "", "application/json");
        return told ? told->status : 0;
    };
    EXPECT_EQ(ask(), 507);
    limit(before.rlim_cur);
    EXPECT_EQ(ask(), 200);
    EXPECT_EQ(answer ? answer->status : 0, 507);
    EXPECT_EQ(said, "the player data in " + _folder + "/second/players.sqlite: File too large");
    EXPECT_EQ(Owns("coins"), 300);
}

TEST_F(Hardship, APortHasOneServer) {
    EXPECT_THROW(LocalServer({.data = _folder + "/second", .assets = HOUSE_ASSETS, .port = _server->Port()}), std::runtime_error);
}

TEST_F(Hardship, BodiesWithoutAnEndAreCutOff) {
    const std::string text(1 << 16, 'x');
    EXPECT_TRUE(EndsThis("POST /platform/games/any/accounts HTTP/1.1\r\nTransfer-Encoding: chunked\r\n\r\n", "10000\r\n" + text + "\r\n"));
    // "{}"; others unpack to gigabytes.
    const std::string packed("\x1f\x8b\x08\0\0\0\0\0\x02\x03\xab\xae\x05\0\x43\xbf\xa6\xa3\x02\0\0\0", 22);
    httplib::Client client("127.0.0.1", _server->Port());
    const auto answer = client.Post("/platform/games/any/accounts", {{"Content-Encoding", "gzip"}}, packed, "application/json");
    EXPECT_TRUE(answer && answer->status == 400);
    EXPECT_EQ(Owns("coins"), 300);
}

TEST_F(Hardship, NobodyWaitsForProgramsThatHoldTheirConnections) {
    std::vector<int> held;
    for (int i = 0; i < 900; ++i) {
        held.push_back(Connect());
        if (i % 20 == 0) send(held.back(), "GET /help HTTP/1.1\r\n", 20, MSG_NOSIGNAL);  // and no more
    }
    const auto begin = std::chrono::steady_clock::now();
    for (int i = 0; i < 20; ++i) EXPECT_EQ(Owns("coins"), 300);
    EXPECT_LT(std::chrono::steady_clock::now() - begin, std::chrono::seconds(3));
    for (const int connection : held) close(connection);
}

TEST_F(Hardship, WebPagesGetNothing) {
    const struct {
        httplib::Headers headers;
        int status;
    } cases[] = {{{{"Origin", "http://127.0.0.1"}}, 403}, {{{"Origin", "null"}}, 403},           {{{"Host", "page.example.org"}}, 403},
                 {{{"Host", "127.0.0.1.example.org"}}, 403}, {{{"Host", "localhost.example.org:80"}}, 403},
                 {{{"Host", "localhost:80"}}, 200},          {{{"Host", "my-machine"}}, 200},     {{{"Host", "127.0.0.1"}}, 200}};
    for (const auto& [headers, status] : cases) {
        const auto answer = httplib::Client("127.0.0.1", _server->Port()).Post("/platform/games/any/accounts", headers, "", "application/json");
        EXPECT_EQ(answer ? answer->status : 0, status) << headers.begin()->second;
    }
}

TEST_F(Hardship, WhoGuessesPasswordsKeepsNobodyWaiting) {
    const std::string login = R"({"provider":"email","providerUserId":"ana@example.org","credentials":{"password":")";
    Send("POST", "/platform/games/any/users/login", login + "secret\"}}");
    std::atomic<int> guesses = 0;
    std::atomic<bool> over = false;
    std::vector<std::thread> guessing;
    for (int i = 0; i < 8; ++i) {
        guessing.emplace_back([&] {
            httplib::Client client("127.0.0.1", _server->Port());
            client.set_read_timeout(60);
            for (; !over; ++guesses) {
                const auto answer = client.Post("/platform/games/any/users/login", login + "wrong\"}}", "application/json");
                EXPECT_TRUE(answer && answer->status == 401);
            }
        });
    }
    int answered = 0;
    for (; guesses < 10; ++answered) Owns("coins");
    over = true;
    for (std::thread& one : guessing) one.join();
    EXPECT_GT(answered, 3 * guesses) << "each answer waits for a guess";
}

}  // namespace
