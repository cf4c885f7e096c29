#include "server/local_server.h"

#include "core/answering.h"

#include <httplib.h>

#include <chrono>
#include <condition_variable>
#include <filesystem>
#include <mutex>
#include <poll.h>
#include <sys/socket.h>
#include <thread>

namespace Vandrel::Server {

namespace {

constexpr int Connections = 64;  // one thread each; further ones wait
constexpr int IdleMilliseconds = 5000;
constexpr std::size_t LongestBody = 256 * 1024;

std::int64_t MachineTime() {
    using namespace std::chrono;
    constexpr std::int64_t from1To1970 = 621'355'968'000'000'000;
    return from1To1970 + duration_cast<duration<std::int64_t, std::ratio<1, 10'000'000>>>(system_clock::now().time_since_epoch()).count();
}

bool WaitFor(socket_t socket, short what, int milliseconds) {
    pollfd entry{socket, what, 0};
    int ready;
    do {
        ready = poll(&entry, 1, milliseconds);
    } while (ready < 0 && errno == EINTR);
    return ready > 0;
}

// A connection with a reading buffer that lasts over all its requests.
class Connection : public httplib::Stream {
public:
    explicit Connection(socket_t socket) : _socket(socket) {}

    bool HasRequest() const { return _from < _until || WaitFor(_socket, POLLIN, IdleMilliseconds); }

    bool is_readable() const override { return _from < _until || WaitFor(_socket, POLLIN, IdleMilliseconds); }
    bool is_writable() const override { return WaitFor(_socket, POLLOUT, IdleMilliseconds); }

    ssize_t read(char* target, size_t size) override {
        if (_from == _until) {
            if (!is_readable()) return -1;
            ssize_t got;
            do {
                got = recv(_socket, _buffer, sizeof _buffer, 0);
            } while (got < 0 && errno == EINTR);
            if (got <= 0) return got;
            _from = 0;
            _until = got;
        }
        const size_t count = std::min(size, _until - _from);
        std::memcpy(target, _buffer + _from, count);
        _from += count;
        return count;
    }

    ssize_t write(const char* source, size_t size) override {
        if (!is_writable()) return -1;
        ssize_t sent;
        do {
            sent = send(_socket, source, size, MSG_NOSIGNAL);
        } while (sent < 0 && errno == EINTR);
        return sent;
    }

    void get_remote_ip_and_port(std::string&, int&) const override {}
    void get_local_ip_and_port(std::string&, int&) const override {}
    socket_t socket() const override { return _socket; }

private:
    socket_t _socket;
    char _buffer[8192];
    size_t _from = 0;
    size_t _until = 0;
};

// The library's server with connections that can be cut from outside: its own would keep a closing game waiting for
// clients that keep their connections open.
class Listener : public httplib::Server {
public:
    std::atomic<int> inWork = 0;

    // The library lets five clients wait for a connection, and further ones for a whole second.
    void LetMoreWait() { ::listen(svr_sock_, 128); }

    void SetAnswering(bool answering) {
        std::lock_guard lock(_mutex);
        _answering = answering;
        if (answering) return;
        for (socket_t socket : _open) shutdown(socket, SHUT_RDWR);
    }

private:
    bool process_and_close_socket(socket_t socket) override {
        {
            std::lock_guard lock(_mutex);
            if (!_answering) {
                close(socket);
                return false;
            }
            _open.insert(socket);
        }
        Connection connection(socket);
        bool closed = false;
        while (!closed && connection.HasRequest()) {
            ++inWork;
            const bool goesOn = process_request(connection, false, closed, CheckLength);
            --inWork;
            if (!goesOn) break;
        }
        std::lock_guard lock(_mutex);
        _open.erase(socket);
        shutdown(socket, SHUT_RDWR);
        close(socket);
        return true;
    }

    static void CheckLength(httplib::Request& request) {
        const std::string length = request.get_header_value("Content-Length");
        if (!request.has_header("Content-Length")) {
            // Without a length the library would wait for the end of the connection.
            if (!request.has_header("Transfer-Encoding")) request.headers.emplace("Content-Length", "0");
        } else if (length.empty() || length.find_first_not_of("0123456789") != length.npos) {
            request.method = "BROKEN";  // which nobody handles; the library would read the length as 0
        }
    }

    std::mutex _mutex;
    std::set<socket_t> _open;
    bool _answering = true;
};

// Goes into addresses that clients open, so nothing but a name and a port may pass.
std::string HostOf(const httplib::Request& from, int port) {
    std::string host = from.get_header_value("Host");
    const bool fits = !host.empty() && host.size() < 100 &&
                      std::all_of(host.begin(), host.end(), [](unsigned char c) { return std::isalnum(c) || c == '.' || c == ':' || c == '-'; });
    return fits ? host : "127.0.0.1:" + std::to_string(port);
}

Request Translated(const httplib::Request& from, int port) {
    Request request;
    request.method = from.method;
    request.path = from.target.substr(0, from.target.find('?'));
    for (auto& [name, value] : from.params) request.query.emplace(name, value);
    request.body = from.body;
    std::string authorization = from.get_header_value("Authorization");
    if (authorization.starts_with("Bearer ")) request.token = authorization.substr(7);
    request.requestId = from.get_header_value("Jxv-Request-Id");
    request.host = HostOf(from, port);
    return request;
}

std::string Prepared(const std::string& folder) {
    std::error_code error;
    const bool made = std::filesystem::create_directories(folder, error);
    if (error) throw std::runtime_error("can't make the folder " + folder + ": " + error.message());
    if (made) std::filesystem::permissions(folder, std::filesystem::perms::owner_all);  // other users of the machine stay out
    return folder;
}

}  // namespace

struct LocalServer::Inside {
    explicit Inside(LocalServerSettings settings)
        : answering({Prepared(settings.data), settings.assets, settings.pictures}, settings.now ? settings.now : MachineTime, settings.seed) {
        auto answer = [this](const httplib::Request& from, httplib::Response& to) {
            Reply reply = answering.Answer(Translated(from, port));
            to.status = reply.status;
            to.set_content(std::move(reply.body), reply.type);
        };
        listener.Get(".*", answer).Post(".*", answer).Put(".*", answer).Delete(".*", answer);
        listener.set_error_handler([](const httplib::Request&, httplib::Response& to) {
            if (!to.body.empty()) return;
            const char* why = to.status == 404 ? "no such path" : to.status == 413 ? "the body is too long" : "this is no proper request";
            to.set_content(std::string(R"({"error":")") + why + "\"}", "application/json");
        });
        listener.new_task_queue = [] { return new httplib::ThreadPool(Connections); };
        listener.set_payload_max_length(LongestBody);
        listener.set_tcp_nodelay(true);
        listener.set_keep_alive_max_count(1'000'000);

        port = settings.port == 0 ? listener.bind_to_any_port("127.0.0.1") : listener.bind_to_port("127.0.0.1", settings.port) ? settings.port : -1;
        if (port <= 0) throw std::runtime_error("can't listen on port " + std::to_string(settings.port) + ": it is in use or not allowed");
        listener.LetMoreWait();
        thread = std::thread([this] { listener.listen_after_bind(); });
        while (!listener.is_running()) std::this_thread::yield();  // a stop before that would be lost
    }

    ~Inside() {
        listener.SetAnswering(false);
        listener.stop();
        thread.join();
    }

    Answering answering;
    Listener listener;
    int port = 0;
    std::thread thread;
};

LocalServer::LocalServer(LocalServerSettings settings) : _inside(std::make_unique<Inside>(std::move(settings))) {}
LocalServer::~LocalServer() = default;

int LocalServer::Port() const { return _inside->port; }
std::string LocalServer::BackendUrl() const { return "http://127.0.0.1:" + std::to_string(Port()) + "/backend"; }
std::string LocalServer::UrlPrefix() const { return "http://127.0.0.1:" + std::to_string(Port()) + "/platform/games/"; }
void LocalServer::SetAnswering(bool answering) { _inside->listener.SetAnswering(answering); }
void LocalServer::SetLuck(const std::vector<std::string>& ofTheNextDraws) { _inside->answering.SetLuck(ofTheNextDraws); }
int LocalServer::RequestsInWork() const { return _inside->listener.inWork; }

}  // namespace Vandrel::Server
