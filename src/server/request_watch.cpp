#include "request_watch.h"

#include <arpa/inet.h>
#include <linux/tcp.h>
#include <sys/socket.h>

#include <chrono>
#include <condition_variable>
#include <filesystem>

namespace Vandrel::Server {
namespace {

constexpr auto Interval = std::chrono::milliseconds(250);
constexpr auto Longest = std::chrono::seconds(4);
constexpr std::uint64_t Most = 512 * 1024;  // bytes; twice the longest body

int PortOf(int socket, int (*end)(int, sockaddr*, socklen_t*)) {  // 0: it isn't one of ours
    sockaddr_in address{};
    socklen_t size = sizeof address;
    return end(socket, reinterpret_cast<sockaddr*>(&address), &size) == 0 && address.sin_family == AF_INET ? ntohs(address.sin_port) : 0;
}
std::uint64_t ReceivedBy(int socket) {
    tcp_info info{};
    socklen_t size = sizeof info;
    return getsockopt(socket, IPPROTO_TCP, TCP_INFO, &info, &size) == 0 ? info.tcpi_bytes_received : 0;
}

}  // namespace

struct RequestWatch::Connection {
    int socket, from;
    Moment since;
    bool operator<(const Connection& other) const { return std::tie(socket, from) < std::tie(other.socket, other.from); }
};

RequestWatch::RequestWatch(int port) : _port(port) {
    _thread = std::jthread([this](const std::stop_token& end) {
        std::set<Connection> seen;
        std::mutex sleep;
        std::condition_variable_any ended;
        for (std::unique_lock lock(sleep); !ended.wait_for(lock, end, Interval, [&] { return end.stop_requested(); });) Look(seen);
    });
}
RequestWatch::~RequestWatch() = default;

RequestWatch::Answering::Answering(RequestWatch& watch, int from) : _watch(watch), _from(from) {
    _watch.SetAnswered(from, Moment::max());
}
RequestWatch::Answering::~Answering() { _watch.SetAnswered(_from, std::chrono::steady_clock::now()); }

void RequestWatch::SetAnswered(int from, Moment at) {
    const std::lock_guard lock(_lock);
    _answered[from] = at;
}
RequestWatch::Moment RequestWatch::HeldSince(const Connection& connection) {
    const std::lock_guard lock(_lock);
    const auto answered = _answered.find(connection.from);
    return answered == _answered.end() ? connection.since : std::max(connection.since, answered->second);
}

// The library keeps its sockets to itself, so they are looked for among those of the program.
void RequestWatch::Look(std::set<Connection>& seen) {
    const Moment now = std::chrono::steady_clock::now();
    std::set<Connection> open;
    std::error_code error;
    for (const auto& entry : std::filesystem::directory_iterator("/proc/self/fd", error)) {
        const int socket = std::atoi(entry.path().filename().c_str());
        if (PortOf(socket, getsockname) != _port) continue;
        const int from = PortOf(socket, getpeername);
        if (from == 0) continue;  // the one that listens
        const auto known = seen.find({socket, from, now});
        const Connection connection{socket, from, known == seen.end() ? now : known->since};
        open.insert(connection);
        if (HeldSince(connection) >= now - Longest && ReceivedBy(socket) <= Most) continue;
        const linger atOnce{1, 0};  // whoever is still sending hears of it
        setsockopt(socket, SOL_SOCKET, SO_LINGER, &atOnce, sizeof atOnce);
        shutdown(socket, SHUT_RDWR);
    }
    const std::lock_guard lock(_lock);
    std::erase_if(_answered, [now](const auto& one) { return one.second < now - Longest; });
    seen = std::move(open);
}

}  // namespace Vandrel::Server
