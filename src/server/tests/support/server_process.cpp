#include "tests/support/server_process.h"

#include "server/local_server.h"

#include <httplib.h>

#include <csignal>
#include <cstdlib>
#include <filesystem>
#include <sys/mman.h>
#include <sys/prctl.h>
#include <sys/wait.h>
#include <thread>
#include <unistd.h>

ServerProcess::ServerProcess() {
    _folder = (std::filesystem::temp_directory_path() / "server-test-XXXXXX").string();
    if (!mkdtemp(_folder.data())) throw std::runtime_error("no temporary folder");
    _now = static_cast<std::int64_t*>(mmap(nullptr, sizeof *_now, PROT_READ | PROT_WRITE, MAP_SHARED | MAP_ANONYMOUS, -1, 0));
    *_now = 638'400'000'000'000'000;  // some day of 2024
}

ServerProcess::~ServerProcess() {
    Kill();
    munmap(_now, sizeof *_now);
    std::filesystem::remove_all(_folder);
}

void ServerProcess::Start() {
    int ends[2];
    if (pipe(ends) != 0) throw std::runtime_error("no pipe");
    _process = fork();
    if (_process == 0) {
        prctl(PR_SET_PDEATHSIG, SIGKILL);  // a test that crashes leaves nothing behind
        std::int64_t* now = _now;
        int port = -1;
        try {
            Vandrel::Server::LocalServer server({.data = _folder, .assets = HOUSE_ASSETS, .now = [now] { return *now; }, .seed = 7});
            port = server.Port();
            if (write(ends[1], &port, sizeof port) == sizeof port) {
                while (true) pause();
            }
        } catch (const std::exception& error) {
            std::fprintf(stderr, "%s\n", error.what());
        }
        _exit(1);
    }
    close(ends[1]);
    const bool started = read(ends[0], &_port, sizeof _port) == sizeof _port;
    close(ends[0]);
    if (!started) throw std::runtime_error("the server didn't start");
}

void ServerProcess::Kill() {
    if (_process == 0) return;
    kill(_process, SIGKILL);
    waitpid(_process, nullptr, 0);
    _process = 0;
}

void ServerProcess::KillAfter(int microseconds, const std::function<void()>& meanwhile) {
    if (_process == 0) Start();
    std::thread killer([process = _process, microseconds] {
        usleep(microseconds);
        kill(process, SIGKILL);
    });
    meanwhile();
    killer.join();
    Kill();
}

void ServerProcess::Pass(std::int64_t seconds) { *_now += seconds * 10'000'000; }

ServerProcess::Answer ServerProcess::Send(const std::string& method, const std::string& path, const std::string& body, const std::string& token,
                                          const std::string& requestId) {
    if (_process == 0) Start();
    httplib::Client client("127.0.0.1", _port);
    client.set_url_encode(false);
    httplib::Request request;
    request.method = method;
    request.path = path;
    request.body = body;
    if (!token.empty()) request.set_header("Authorization", "Bearer " + token);
    if (!requestId.empty()) request.set_header("Jxv-Request-Id", requestId);
    auto result = client.send(request);
    return result ? Answer{result->status, result->body} : Answer{};
}

std::string ServerProcess::SendRaw(const std::string& bytes) {
    if (_process == 0) Start();
    const int connection = socket(AF_INET, SOCK_STREAM, 0);
    sockaddr_in address{};
    address.sin_family = AF_INET;
    address.sin_port = htons(_port);
    address.sin_addr.s_addr = htonl(INADDR_LOOPBACK);
    std::string answer;
    if (connect(connection, reinterpret_cast<sockaddr*>(&address), sizeof address) == 0) {
        [[maybe_unused]] auto sent = send(connection, bytes.data(), bytes.size(), MSG_NOSIGNAL);
        shutdown(connection, SHUT_WR);
        char buffer[4096];
        for (ssize_t got; (got = recv(connection, buffer, sizeof buffer, 0)) > 0;) answer.append(buffer, got);
    }
    close(connection);
    return answer;
}
