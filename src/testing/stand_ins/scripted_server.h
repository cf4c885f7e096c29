#pragma once

#include <arpa/inet.h>
#include <mutex>
#include <sys/socket.h>
#include <thread>
#include <unistd.h>

namespace Vandrel {

// Answers on the loopback interface with what a test has prepared, in order, and remembers what it was asked. Once the
// answers are used up it closes connections without a word.
class ScriptedServer {
public:
    struct Answer {
        int status = 200;
        std::string body;
        std::string header;  // "Name: value"
    };
    struct Asked {
        std::string line;  // "GET /path HTTP/1.1"
        std::string head, body;
        bool Has(const std::string& header) const { return head.find("\r\n" + header + "\r\n") != std::string::npos; }
    };

    explicit ScriptedServer(std::vector<Answer> answers);
    ~ScriptedServer();
    std::string Url() const;
    std::vector<Asked> Requests() const;

private:
    struct Inside;
    std::unique_ptr<Inside> _inside;
};

struct ScriptedServer::Inside {
    int listener = ::socket(AF_INET, SOCK_STREAM, 0);
    int port = 0;
    std::vector<Answer> answers;
    std::vector<Asked> requests;
    mutable std::mutex guard;
    std::thread thread;

    void Serve(int connection) {
        std::string text;
        char buffer[4096];
        std::size_t head = std::string::npos, length = 0;
        while (head == std::string::npos || text.size() < head + 4 + length) {
            const ssize_t read = ::recv(connection, buffer, sizeof buffer, 0);
            if (read <= 0) return;
            text.append(buffer, static_cast<std::size_t>(read));
            if (head == std::string::npos && (head = text.find("\r\n\r\n")) != std::string::npos)
                if (const std::size_t at = text.find("Content-Length: "); at < head) length = std::stoul(text.substr(at + 16));
        }
        Answer answer;
        {
            const std::lock_guard lock(guard);
            const std::size_t line = text.find("\r\n");
            requests.push_back({text.substr(0, line), text.substr(line, head - line + 2), text.substr(head + 4)});
            if (requests.size() > answers.size()) return;
            answer = answers[requests.size() - 1];
        }
        const std::string reply = "HTTP/1.1 " + std::to_string(answer.status) +
                                  " X\r\nConnection: close\r\nContent-Length: " + std::to_string(answer.body.size()) + "\r\n" +
                                  (answer.header.empty() ? "" : answer.header + "\r\n") + "\r\n" + answer.body;
        (void)!::send(connection, reply.data(), reply.size(), MSG_NOSIGNAL);
    }
};

inline ScriptedServer::ScriptedServer(std::vector<Answer> answers) : _inside(std::make_unique<Inside>()) {
    _inside->answers = std::move(answers);
    sockaddr_in address{};
    address.sin_family = AF_INET;
    address.sin_addr.s_addr = ::htonl(INADDR_LOOPBACK);
    socklen_t size = sizeof address;
    if (::bind(_inside->listener, reinterpret_cast<sockaddr*>(&address), size) != 0 || ::listen(_inside->listener, 8) != 0 ||
        ::getsockname(_inside->listener, reinterpret_cast<sockaddr*>(&address), &size) != 0)
        throw std::runtime_error("no port for the test's server");
    _inside->port = ::ntohs(address.sin_port);
    _inside->thread = std::thread([inside = _inside.get()] {
        for (int connection; (connection = ::accept(inside->listener, nullptr, nullptr)) >= 0; ::close(connection)) inside->Serve(connection);
    });
}

inline ScriptedServer::~ScriptedServer() {
    ::shutdown(_inside->listener, SHUT_RDWR);
    _inside->thread.join();
    ::close(_inside->listener);
}

inline std::string ScriptedServer::Url() const { return "http://127.0.0.1:" + std::to_string(_inside->port); }

inline std::vector<ScriptedServer::Asked> ScriptedServer::Requests() const {
    const std::lock_guard lock(_inside->guard);
    return _inside->requests;
}

}  // namespace Vandrel
