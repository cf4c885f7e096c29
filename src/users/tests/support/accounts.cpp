/*
 * Runs the account services against a local server that keeps its data in a temporary folder named
 * after the process. Construction clears stored secrets, then starts the server before the game,
 * because StartGame takes its address from the server unless platform is set. StartGame may be
 * called again: it replaces the session, client and services, while server, folder and shared
 * stay.
 */
#include "tests/support/accounts.h"

#include <unistd.h>

#include <filesystem>

#include "backend/application_client.h"
#include "backend/region.h"
#include "engine/preferences.h"
#include "session/user_repository.h"
#include "stand_ins/region.h"

namespace Vandrel::Users {
Accounts::Accounts() : folder(std::filesystem::temp_directory_path() / ("accounts-test-" + std::to_string(::getpid()))) {
    Preferences::Open("");
    for (const char* key : {"User", "PreviousUser", "Guest", "SeparateServers"}) Secrets::Delete(std::string("Vandrel.Platform.") + key);
    StartServer();
    StartGame();
}
Accounts::~Accounts() { ForgetServer(); }

void Accounts::StartServer() { server = std::make_unique<Server::LocalServer>(Server::LocalServerSettings{folder, HOUSE_ASSETS, folder, 0, {}}); }

void Accounts::ForgetServer() {
    // The server goes before the folder it was given. A second call, as from the destructor, finds
    // nothing left to remove.
    server.reset();
    std::filesystem::remove_all(folder);
}

void Accounts::StartGame() {
    session = std::make_shared<SessionManager>(std::make_shared<PlayerPrefsUserRepository>(platform));
    client = MakeApplicationWebClient(std::make_shared<PlayerIdentity>(session, std::make_shared<LoggedUserInfoRepository>()),
                                      std::make_shared<FixedRegion>(), nullptr);
    const std::string prefix = platform.empty() ? server->UrlPrefix() : platform;
    // Cuts the prefix at its last "/games/"; without one, rfind returns npos and the whole prefix
    // is used.
    users = std::make_shared<UsersService>(AccountsApi(prefix.substr(0, prefix.rfind("/games/")), "vandrel", client), "vandrel", session,
                                           std::make_shared<SharedAccountsService>(shared));
    account =
        std::make_shared<PlatformUserAccountServiceAdapter>(users, LogoutEffects{[] { return false; }, nullptr, [](const std::string&) {}}, [this] {
            ++asked;
            return answer.Take(1);
        });
}

}  // namespace Vandrel::Users
