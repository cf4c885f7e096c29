#include "logged_in_player.h"

#include <unistd.h>

#include <filesystem>

#include "backend/accessors.h"
#include "backend/platform_services.h"
#include "backend/register.h"
#include "backend/web_client.h"
#include "foundation/application_settings.h"
#include "foundation/json_object.h"
#include "foundation/provider.h"
#include "stand_ins/headless.h"
#include "users/register.h"

namespace Vandrel {
namespace {

// The same day each time, so that luck repeats, too.
Program::Options OneMorning() {
    Program::Options options = Headless();
    options.utc = DateTime(2026, 5, 6, 10);
    return options;
}

}  // namespace

LoggedInPlayer::LoggedInPlayer(const std::function<void()>& join)
    : program(OneMorning()), folder(std::filesystem::temp_directory_path() / ("player-test-" + std::to_string(::getpid()))) {
    Provider::Flush();
    SwitchOnServer();
    RegisterBackend({[] {}, [](const std::string&, const std::string&) {}});
    Users::RegisterUsers();
    if (join) join();
    LogIn("Ana");
}

LoggedInPlayer::~LoggedInPlayer() {
    Provider::Flush();
    server.reset();
    std::filesystem::remove_all(folder);
}

void LoggedInPlayer::SwitchOnServer(const std::string& pictures) {
    server = std::make_unique<Server::LocalServer>(Server::LocalServerSettings{folder, HOUSE_ASSETS,
                                                                               pictures.empty() ? Program::Started().baked + "/questions" : pictures,
                                                                               port, [] { return Clock::UtcNow().Ticks(); }, 1});
    port = server->Port();
    UnityApplicationSettings::Replace("BackendUrl", server->BackendUrl());
    UnityApplicationSettings::Replace("UrlPrefix", server->UrlPrefix());
}

void LoggedInPlayer::RestartGame() { Provider::Flush(); }

Users::User LoggedInPlayer::LogIn(const std::string& name) {
    const auto platform = ServiceProvider::PlatformServices();
    const JsonObject made = Get(platform->WebClient()->Post(platform->ApiUrl() + "/games/vandrel/accounts")->Send()).BodyAsJsonObject();
    Users::User user = Users::User::NewGuest(made.GetString("accountId"), made.GetString("accessToken"), made.GetString("refreshToken"));
    user.Profile.Name = name;
    Become(user);
    return user;
}

void LoggedInPlayer::Become(const Users::User& user) {
    const auto session = Users::SessionManager::Default();
    session->HasUser() ? session->ReplaceUser(user) : session->SetNewUser(user);
}

void LoggedInPlayer::Settle() {
    do program.Step(TimeSpan(), false);
    while (MainLoop::Busy() > 0);
}

std::map<std::string, std::int64_t> LoggedInPlayer::Ledger() {
    const auto platform = ServiceProvider::PlatformServices();
    const auto answer = Get(platform->WebClient()
                                ->Get(platform->ApiUrl() + "/games/vandrel/users/:userId/resources")
                                ->ReplacePathParam("userId", Users::SessionManager::Default()->UserId())
                                ->Send());
    std::map<std::string, std::int64_t> amounts;
    for (const JsonObject& one : answer.BodyAsJsonObject().GetJsonArray("user_resources").Objects())
        amounts[one.GetString("name")] = one.GetLong("amount");
    return amounts;
}

}  // namespace Vandrel
