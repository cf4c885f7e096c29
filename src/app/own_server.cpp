#include "own_server.h"

#include <unistd.h>

#include <filesystem>

#include "engine/application.h"
#include "engine/program.h"
#include "engine/tour.h"
#include "foundation/application_settings.h"
#include "server/local_server.h"
#include "streams/scheduler.h"

using Vandrel::Application;
using Vandrel::Program;
using Vandrel::UnityApplicationSettings;
using Vandrel::Server::LocalServer;
namespace fs = std::filesystem;

namespace {

std::unique_ptr<LocalServer> server;

// A program that keeps nothing gives its server a folder for as long as it runs.
fs::path DataFolder() {
    const std::string& data = Program::Started().data;
    if (!data.empty()) return fs::path(data) / "server";
    return fs::temp_directory_path() / ("vandrel-" + std::to_string(::getpid()));
}

bool SwitchServer(const std::vector<std::string>& words) {
    if (words.size() != 2 || (words[1] != "on" && words[1] != "off")) throw std::invalid_argument("write: server on|off");
    if (!server) throw std::runtime_error("the settings name another server than the program's own");
    server->SetAnswering(words[1] == "on");
    return true;
}

bool SetLuck(const std::vector<std::string>& words) {
    if (words.size() < 2) throw std::invalid_argument("write: luck and what comes of the next draws, as in: luck win win lose");
    if (!server) throw std::runtime_error("the settings name another server than the program's own");
    server->SetLuck({words.begin() + 1, words.end()});
    return true;
}

}  // namespace

void StartOwnServer() {
    Vandrel::Tour::AddCommand("server", SwitchServer);
    Vandrel::Tour::AddCommand("luck", SetLuck);
    if (!UnityApplicationSettings::GetString("BackendUrl").empty()) return;
    const fs::path data = DataFolder();
    server = std::make_unique<LocalServer>(
        Vandrel::Server::LocalServerSettings{data.string(), Program::Started().assets, Program::Started().baked + "/questions", 0,
                                             [] { return Vandrel::Clock::UtcNow().Ticks(); }, Program::Started().seed});
    UnityApplicationSettings::Replace("BackendUrl", server->BackendUrl());
    UnityApplicationSettings::Replace("UrlPrefix", server->UrlPrefix());
    Application::Quitting().Subscribe(Vandrel::ForTheProcess, [data] {
        server.reset();
        std::error_code none;
        if (Program::Started().data.empty()) fs::remove_all(data, none);
    });
}
