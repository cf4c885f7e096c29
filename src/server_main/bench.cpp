// How many requests a second the local server answers: mixed reads and writes of eight players at once, each of whom
// must own in the end what the answers have promised. Prints the figure; exits 1 below the limit or when one is lost.
#include "json/value.h"
#include "server/local_server.h"

#include <httplib.h>

#include <chrono>
#include <filesystem>
#include <thread>
#include <unistd.h>

using Vandrel::JsonValue;

namespace {

constexpr int Limit = 2000;
constexpr int Players = 8;
constexpr auto Duration = std::chrono::seconds(4);

class Player {
public:
    explicit Player(const std::string& address, int number) : _client(address), _email("player" + std::to_string(number) + "@example.org") {
        _client.set_keep_alive(true);
        _client.set_tcp_nodelay(true);
        const JsonValue login =
            Send("POST", "/platform/games/bench/users/login",
                 JsonValue::Object({{"provider", "email"}, {"providerUserId", _email}, {"credentials", JsonValue::Object()}}).ToText());
        _headers = {{"Authorization", "Bearer " + login.String("accessToken")}};
        _id = login.At("user").String("id");
        _expected = Coins();
    }

    void Play(std::chrono::steady_clock::time_point end) {
        const std::string resources = "/platform/games/bench/users/" + _id + "/resources";
        const std::string backend = "/backend/users/" + _id;
        while (std::chrono::steady_clock::now() < end) {
            Send("GET", backend + "/lives");
            Send("PUT", resources + "/updates", R"([{"name":"coins","action":"INCREMENT","amount":7}])");
            _expected += 7;
            Send("GET", resources);
            Send("POST", backend + "/economy/currency/coins/spend/3", "{}");
            _expected -= 3;
            const JsonValue list =
                Send("GET", "/backend/quendale/games/bench/users/" + _id + "/questionsV3?category=Art&quantity=1&language=en&type=normal");
            Send("POST", "/backend/quendale/games/bench/users/" + _id + "/questions/answerV3",
                 JsonValue::Object({{"data", JsonValue::Object({{"questionId", list.At("questions").At(0).String("id")}, {"correct", true}})}})
                     .ToText());
        }
    }

    int Answered() const { return _answered; }
    int Failed() const { return _failed; }
    bool LedgerIsRight() { return Coins() == _expected; }

private:
    JsonValue Send(const std::string& method, const std::string& path, const std::string& body = "") {
        httplib::Request request;
        request.method = method;
        request.path = path;
        request.headers = _headers;
        request.body = body;
        if (method != "GET") request.set_header("Jxv-Request-Id", _email + std::to_string(_answered));
        auto answer = _client.send(request);
        if (!answer || answer->status != 200) {
            ++_failed;
            throw std::runtime_error(method + " " + path + ": " + (answer ? answer->body : httplib::to_string(answer.error())));
        }
        ++_answered;
        return JsonValue::Parse(answer->body);
    }

    std::int64_t Coins() { return Send("GET", "/backend/users/" + _id + "/economy").At("capitals").Integer("coins"); }

    httplib::Client _client;
    httplib::Headers _headers;
    std::string _email;
    std::string _id;
    std::int64_t _expected = 0;
    int _answered = 0;
    int _failed = 0;
};

int Measure(const std::string& assets, const std::string& data) {
    Vandrel::Server::LocalServer server({.data = data, .assets = assets});
    const std::string address = "http://127.0.0.1:" + std::to_string(server.Port());
    std::vector<std::unique_ptr<Player>> players;
    for (int i = 0; i < Players; ++i) players.push_back(std::make_unique<Player>(address, i));

    const auto begin = std::chrono::steady_clock::now();
    std::vector<std::thread> threads;
    for (auto& player : players) {
        threads.emplace_back([&player, end = begin + Duration] {
            try {
                player->Play(end);
            } catch (const std::exception& error) {
                std::fprintf(stderr, "%s\n", error.what());
            }
        });
    }
    for (std::thread& thread : threads) thread.join();
    const double seconds = std::chrono::duration<double>(std::chrono::steady_clock::now() - begin).count();

    int answered = 0;
    int failed = 0;
    bool right = true;
    for (auto& player : players) {
        answered += player->Answered();
        failed += player->Failed();
        right = right && player->LedgerIsRight();
    }
    const int figure = static_cast<int>(answered / seconds);
    std::printf("server: %d requests a second (at least %d), %d lost, ledger %s\n", figure, Limit, failed, right ? "right" : "WRONG");
    return figure >= Limit && failed == 0 && right ? 0 : 1;
}

}  // namespace

int main(int count, char** arguments) {
    const std::string data = (std::filesystem::temp_directory_path() / ("bench-server-" + std::to_string(getpid()))).string();
    int result = 1;
    try {
        result = Measure(count > 1 ? arguments[1] : "assets", data);
    } catch (const std::exception& error) {
        std::fprintf(stderr, "%s\n", error.what());
    }
    std::filesystem::remove_all(data);
    return result;
}
