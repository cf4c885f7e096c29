/*
 * Runs a server inside the program and points the settings at it, unless they name another.
 * StartOwnServer adds the tour commands, makes the server over DataFolder, replaces the addresses
 * and arranges for its end when the application quits. The commands then work on that one shared
 * server: SwitchServer stops, damages or empties it, or passes longer commands on to
 * AnswerOtherwise, and SetLuck hands it the coming draws.
 */
#include "own_server.h"

#include <unistd.h>

#include <filesystem>
#include <fstream>

#include "engine/application.h"
#include "engine/program.h"
#include "engine/tour.h"
#include "foundation/application_settings.h"
#include "server/local_server.h"
#include "shell/boot.h"
#include "shell/messages.h"
#include "start.h"
#include "streams/scheduler.h"
#include "ui/default_popup.h"

using Vandrel::Application;
using Vandrel::Program;
using Vandrel::UnityApplicationSettings;
using Vandrel::Server::LocalServer;
using Vandrel::Shell::Boot;
namespace fs = std::filesystem;

namespace {

// Null while the settings name another server, and again once "damaged" or "emptied" has ended it;
// the commands that need it check this first.
std::unique_ptr<LocalServer> server;

// A program that keeps nothing gives its server a folder for as long as it runs.
fs::path DataFolder() {
    const std::string& data = Program::Started().data;
    if (!data.empty()) return fs::path(data) / "server";
    // The process id keeps programs that run side by side apart, and gives the same folder at each
    // call within one run.
    return fs::temp_directory_path() / ("vandrel-" + std::to_string(::getpid()));
}

// After a damage the program has to be restarted, as a player would.
bool SwitchServer(const std::vector<std::string>& words) {
    const std::string what = words.size() == 2 ? words[1] : "";
    // Comes before the check for a server, as these rules work on the program's calls, whoever
    // answers them.
    if (words.size() > 2 || what == "forgetful") return AnswerOtherwise(words);
    if (!server) throw std::runtime_error("the settings name another server than the program's own");
    if (what == "on" || what == "off") {
        server->SetAnswering(what == "on");
    } else if (what == "damaged") {
        // The server has to let go of its files first. Opened for both reading and writing, the
        // file is neither created nor cut short: the word replaces its first seven bytes and the
        // rest stays.
        server.reset();
        std::fstream(DataFolder() / "players.sqlite", std::ios::in | std::ios::out) << "damaged";
    } else if (what == "emptied") {
        server.reset();
        fs::remove_all(DataFolder());
    } else {
        throw std::invalid_argument("write: server on|off|damaged|emptied|forgetful, or server ADDRESS refuses|says|writes|fails|late ...");
    }
    return true;
}

bool SetLuck(const std::vector<std::string>& words) {
    if (words.size() < 2) throw std::invalid_argument("write: luck and what comes of the next draws, as in: luck win win lose");
    if (!server) throw std::runtime_error("the settings name another server than the program's own");
    server->SetLuck({words.begin() + 1, words.end()});
    return true;
}

// With one of the two addresses half of the game would ask nobody.
bool SettingsNameAServer() {
    const bool backend = !UnityApplicationSettings::GetString("BackendUrl").empty();
    // One side says that BackendUrl is there, the other that UrlPrefix is missing. Both set gives
    // true and false, neither gives false and true; equal sides mean that just one of them is set.
    if (backend == UnityApplicationSettings::GetString("UrlPrefix").empty())
        throw std::runtime_error("Settings/ApplicationSettings.json: BackendUrl and UrlPrefix are both needed for another server");
    return backend;
}

// Waits for a board, and Take(1) keeps the message from coming back with later ones.
void TellOfDamage() {
    Vandrel::MessageBroker::Default().Receive<Vandrel::Shell::BoardLoadedEvent>().Take(1).Subscribe(Vandrel::ForTheProcess, [] {
        Vandrel::ServiceProvider::MessagePopup()->Show({"TID_error", "TID_data_restored", "TID_continue_", "", {}}).Subscribe(Vandrel::ForTheProcess);
    });
}

}  // namespace

void StartOwnServer() {
    // Added before the return below, so tours know both commands with another server too; "luck"
    // then throws.
    Vandrel::Tour::AddCommand("server", SwitchServer);
    Vandrel::Tour::AddCommand("luck", SetLuck);
    if (SettingsNameAServer()) return;
    const fs::path data = DataFolder();
    server = std::make_unique<LocalServer>(Vandrel::Server::LocalServerSettings{.data = data.string(),
                                                                                .assets = Program::Started().assets,
                                                                                .pictures = Program::Started().baked + "/questions",
                                                                                .now = [] { return Vandrel::Clock::UtcNow().Ticks(); },
                                                                                .seed = Program::Started().seed,
                                                                                .waitsForRoom = true});
    UnityApplicationSettings::Replace("BackendUrl", server->BackendUrl());
    UnityApplicationSettings::Replace("UrlPrefix", server->UrlPrefix());
    UnityApplicationSettings::Replace("ServerInside", "yes");  // its address is another one at each start
    // The folder's path is copied, for this runs long after the function has returned. The server
    // ends before its folder is removed, and the error code keeps a failed removal from throwing
    // while the program quits.
    Application::Quitting().Subscribe(Vandrel::ForTheProcess, [data] {
        server.reset();
        std::error_code none;
        if (Program::Started().data.empty()) fs::remove_all(data, none);
    });
    if (server->PlayerDataWasRestored()) Boot::At(Vandrel::Shell::BootStep::Gameplay, TellOfDamage);
}
