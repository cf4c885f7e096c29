#include "server/local_server.h"

#include "core/answering.h"

#include <httplib.h>

#include <chrono>
#include <filesystem>
#include <map>
#include <mutex>
#include <poll.h>
#include <sys/socket.h>
#include <thread>

namespace Vandrel::Server {

namespace {

using std::chrono::milliseconds;
using Steady = std::chrono::steady_clock;

constexpr int Connections = 64;  // one thread each; further ones take the place of those who keep the server waiting
constexpr milliseconds Idle{5000};
constexpr milliseconds LongestTransfer{10000};  // of one request, and of its answer
constexpr std::size_t LongestBody = 256 * 1024;
constexpr std::size_t LongestRequest = LongestBody + 64 * 1024;  // with its headers

std::int64_t MachineTime() {
    using namespace std::chrono;
    constexpr std::int64_t from1To1970 = 621'355'968'000'000'000;
    return from1To1970 + duration_cast<duration<std::int64_t, std::ratio<1, 10'000'000>>>(system_clock::now().time_since_epoch()).count();
}

bool WaitFor(socket_t socket, short what, milliseconds longest) {
    pollfd entry{socket, what, 0};
    int ready;
    do {
        ready = poll(&entry, 1, static_cast<int>(std::max(longest, milliseconds(0)).count()));
    } while (ready < 0 && errno == EINTR);
    return ready > 0;
}

// A connection with a reading buffer that lasts over all its requests. The library has no limits but for honest clients,
// so they are kept here: a request that is too long or takes too long ends like a connection that broke.
class Connection : public httplib::Stream {
public:
    explicit Connection(socket_t socket) : _socket(socket) {}

    bool HasRequest() const { return _from < _until || WaitFor(_socket, POLLIN, Idle); }
    void BeginRequest() {
        _received = 0;
        _end = Steady::now() + LongestTransfer;
        _answering = false;
    }

    bool is_readable() const override { return _from < _until || WaitFor(_socket, POLLIN, std::min(Idle, Left())); }
    bool is_writable() const override { return WaitFor(_socket, POLLOUT, std::min(Idle, Left())); }

    // A request wasn't read to its end, so the next one can't be found.
    bool IsBroken() const { return _broken; }

    ssize_t read(char* target, size_t size) override {
        _broken = true;
        if (_received >= LongestRequest) return -1;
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
        _received += count;
        _broken = false;
        return count;
    }

    ssize_t write(const char* source, size_t size) override {
        if (!std::exchange(_answering, true)) _end = Steady::now() + LongestTransfer;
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
    milliseconds Left() const { return std::chrono::duration_cast<milliseconds>(_end - Steady::now()); }

    socket_t _socket;
    char _buffer[8192];
    size_t _from = 0;
    size_t _until = 0;
    size_t _received = 0;
    Steady::time_point _end;
    bool _answering = false;
    bool _broken = false;
};

// The library's server with connections that can be cut from outside: its own would keep a closing game waiting for
// clients that keep their connections open, and newcomers for clients that take their time.
class Listener : public httplib::Server {
public:
    std::atomic<int> inWork = 0;

    Listener() {
        new_task_queue = [this] { return new Queue(*this); };
    }

    // By a handler: its client isn't waited for any more.
    void TellReceived() {
        std::lock_guard lock(_mutex);
        if (const auto one = _clients.find(served); one != _clients.end() && one->second.state == Client::Awaited)
            one->second.state = Client::Answered;
    }

    // The library lets five clients wait for a connection, and further ones for a whole second.
    void LetMoreWait() { ::listen(svr_sock_, 128); }

    void SetAnswering(bool answering) {
        std::lock_guard lock(_mutex);
        _answering = answering;
        if (answering) return;
        for (auto& [socket, client] : _clients) shutdown(socket, SHUT_RDWR);
    }

private:
    class Queue : public httplib::ThreadPool {
    public:
        explicit Queue(Listener& listener) : ThreadPool(Connections), _listener(listener) {}
        void enqueue(std::function<void()> connection) override {
            {
                std::lock_guard lock(_listener._mutex);
                ++_listener._newcomers;
                _listener.MakeRoom();
            }
            ThreadPool::enqueue(std::move(connection));
        }

    private:
        Listener& _listener;
    };

    // With all threads taken, whoever keeps the server waiting the longest has to go; an honest client connects anew. Those
    // who are being answered leave by themselves after that.
    void MakeRoom() {
        while (IsCrowded()) {
            auto slowest = _clients.end();
            for (auto one = _clients.begin(); one != _clients.end(); ++one) {
                if (one->second.state != Client::Awaited) continue;
                if (slowest == _clients.end() || one->second.since < slowest->second.since) slowest = one;
            }
            if (slowest == _clients.end()) return;
            shutdown(slowest->first, SHUT_RDWR);
            slowest->second.state = Client::Leaving;
        }
    }
    bool IsCrowded() const {
        const auto stays = [](const auto& one) { return one.second.state != Client::Leaving; };
        return _newcomers + std::count_if(_clients.begin(), _clients.end(), stays) > Connections;
    }

    bool process_and_close_socket(socket_t socket) override {
        {
            std::lock_guard lock(_mutex);
            --_newcomers;
            if (!_answering) {
                close(socket);
                return false;
            }
            _clients[socket] = {Steady::now(), Client::Awaited};
            MakeRoom();
        }
        Serve(socket);
        std::lock_guard lock(_mutex);
        _clients.erase(socket);
        shutdown(socket, SHUT_RDWR);
        close(socket);
        return true;
    }

    void Serve(socket_t socket) {
        Connection connection(socket);
        served = socket;
        bool closed = false;
        while (!closed && connection.HasRequest()) {
            connection.BeginRequest();
            ++inWork;
            bool goesOn = false;
            try {
                goesOn = process_request(connection, false, closed, [&](httplib::Request& request) { closed |= !IsProper(request); });
            } catch (const std::exception& error) {  // the library's own, over headers that make no sense
                std::fprintf(stderr, "server: a connection failed: %s\n", error.what());
            }
            --inWork;
            std::lock_guard lock(_mutex);
            if (!goesOn || connection.IsBroken() || IsCrowded()) return;
            _clients[socket] = {Steady::now(), Client::Awaited};
        }
    }

    // What the library would misread gets a method that nobody handles; its body is never read.
    static bool IsProper(httplib::Request& request) {
        const std::string length = request.get_header_value("Content-Length");
        const bool hasLength = request.has_header("Content-Length");
        // Without a length the library would wait for the end of the connection.
        if (!hasLength && !request.has_header("Transfer-Encoding")) request.headers.emplace("Content-Length", "0");
        const bool isNumber = !length.empty() && length.find_first_not_of("0123456789") == length.npos;  // otherwise it reads 0
        const bool proper = (!hasLength || isNumber) && !request.has_header("Content-Encoding");         // a few bytes may unpack to gigabytes
        if (!proper) request.method = "BROKEN";
        return proper;
    }

    static thread_local socket_t served;  // by this thread

    std::mutex _mutex;
    struct Client {
        Steady::time_point since;
        enum { Awaited, Answered, Leaving } state;
    };
    std::map<socket_t, Client> _clients;  // each has a thread
    int _newcomers = 0;                   // without one yet
    bool _answering = true;
};
thread_local socket_t Listener::served = -1;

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
    if (error) throw CannotKeepData("can't make the folder " + folder + ": " + error.message());
    if (made) std::filesystem::permissions(folder, std::filesystem::perms::owner_all);  // other users of the machine stay out
    return folder;
}

}  // namespace

struct LocalServer::Inside {
    explicit Inside(LocalServerSettings given) : settings(std::move(given)) {
        try {
            Open();
        } catch (const CannotKeepData& fault) {
            if (!settings.waitsForRoom) throw;
            std::fprintf(stderr, "server: %s\n", fault.what());
        }
        auto answer = [this](const httplib::Request& from, httplib::Response& to) {
            listener.TellReceived();
            Reply reply = Answer(Translated(from, port));
            to.status = reply.status;
            to.set_content(std::move(reply.body), reply.type);
        };
        listener.Get(".*", answer).Post(".*", answer).Put(".*", answer).Delete(".*", answer);
        listener.set_error_handler([](const httplib::Request&, httplib::Response& to) {
            if (!to.body.empty()) return;
            const char* why = to.status == 404 ? "no such path" : to.status == 413 ? "the body is too long" : "this is no proper request";
            to.set_content(std::string(R"({"error":")") + why + "\"}", "application/json");
        });
        // Without the library's SO_REUSEPORT, by which two servers would share the players of one port.
        listener.set_socket_options([](socket_t socket) {
            const int yes = 1;
            setsockopt(socket, SOL_SOCKET, SO_REUSEADDR, &yes, sizeof yes);
        });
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

    void Open() {
        std::call_once(opened, [this] {  // again until it succeeds
            answering = std::make_unique<Answering>(Answering::Folders{Prepared(settings.data), settings.assets, settings.pictures},
                                                    settings.now ? settings.now : MachineTime, settings.seed);
        });
    }
    Reply Answer(const Request& request) {
        try {
            Open();
        } catch (const std::exception& fault) {
            std::fprintf(stderr, "server: %s\n", fault.what());
            return {507, "application/json", R"({"error":"the server can't keep anything; its log says why"})", false};
        }
        return answering->Answer(request);
    }

    const LocalServerSettings settings;
    std::once_flag opened;
    std::unique_ptr<Answering> answering;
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
void LocalServer::SetLuck(const std::vector<std::string>& ofTheNextDraws) { _inside->answering->SetLuck(ofTheNextDraws); }
bool LocalServer::PlayerDataWasRestored() const { return _inside->answering && _inside->answering->GoesOnWithCopy(); }
int LocalServer::RequestsInWork() const { return _inside->listener.inWork; }

}  // namespace Vandrel::Server
