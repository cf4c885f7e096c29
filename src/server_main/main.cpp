// The local server as a program of its own: vandrel_server --port N --data DIR --assets DIR --pictures DIR
#include "server/local_server.h"

#include <charconv>
#include <csignal>
#include <cstdio>
#include <cstdlib>
#include <cstring>
#include <exception>

using Vandrel::Server::LocalServer;
using Vandrel::Server::LocalServerSettings;

int main(int count, char** arguments) {
    LocalServerSettings settings;
    settings.assets = "assets";
    for (int i = 1; i < count; i += 2) {
        const char* name = arguments[i];
        const char* value = i + 1 < count ? arguments[i + 1] : nullptr;
        if (value && !std::strcmp(name, "--port")) {
            const char* const end = value + std::strlen(value);
            const auto [read, fault] = std::from_chars(value, end, settings.port);
            if (fault != std::errc() || read != end || settings.port < 0 || settings.port > 65535) {
                std::fprintf(stderr, "--port %s: a port is a number up to 65535, and 0 any free one\n", value);
                return 2;
            }
        } else if (value && !std::strcmp(name, "--data")) {
            settings.data = value;
        } else if (value && !std::strcmp(name, "--assets")) {
            settings.assets = value;
        } else if (value && !std::strcmp(name, "--pictures")) {
            settings.pictures = value;
        } else {
            settings.data.clear();
            break;
        }
    }
    if (settings.data.empty()) {
        std::fprintf(stderr, "usage: %s --data DIR [--port N] [--assets DIR] [--pictures DIR]\n", arguments[0]);
        return 2;
    }

    sigset_t endings;
    sigemptyset(&endings);
    sigaddset(&endings, SIGINT);
    sigaddset(&endings, SIGTERM);
    sigprocmask(SIG_BLOCK, &endings, nullptr);  // before the server's threads start, which inherit it
    try {
        LocalServer server(settings);
        std::printf("BackendUrl %s\nUrlPrefix %s\n", server.BackendUrl().c_str(), server.UrlPrefix().c_str());
        std::fflush(stdout);
        int signal = 0;
        sigwait(&endings, &signal);
    } catch (const std::exception& error) {
        std::fprintf(stderr, "%s\n", error.what());
        return 1;
    }
}
