#include "tests/support/player.h"

#include <unistd.h>

#include <filesystem>

#include "backend/accessors.h"
#include "backend/application_client.h"
#include "backend/feature.h"
#include "backend/game_settings.h"
#include "backend/platform_services.h"
#include "backend/player_identity.h"
#include "backend/player_prefs.h"
#include "backend/region.h"
#include "economy/register.h"
#include "engine/preferences.h"
#include "foundation/analytic_event.h"
#include "foundation/event_parameters.h"
#include "foundation/properties.h"
#include "foundation/provider.h"
#include "stand_ins/region.h"
#include "users/parts.h"
#include "users/session_manager.h"
#include "users/user_account.h"

namespace Vandrel::Economy {
namespace {

std::string Told(const AnalyticEvent& event) {
    std::string text = event.EventKey();
    for (const char* key : {"type", "amount", "source"})
        if (const auto found = event.Parameters.find(key); found != event.Parameters.end() && found->second.IsString())
            text += " " + found->second.AsString();
    return text;
}

}  // namespace

Player::Player() : folder(std::filesystem::temp_directory_path() / ("economy-test-" + std::to_string(::getpid()))) {
    Preferences::Open("");
    server =
        std::make_unique<Server::LocalServer>(Server::LocalServerSettings{folder, HOUSE_ASSETS, folder, 0, [] { return Clock::UtcNow().Ticks(); }});
    auto properties = std::make_shared<Properties>();
    properties->SetProperty("BackendUrl", server->BackendUrl());
    LocalProperties::SetProperties(properties);
    StartGame();
    LogIn("Ana");
    EventsProvider::On<AnalyticEvent>().Subscribe(life, [this](const std::shared_ptr<const AnalyticEvent>& event) { told.push_back(Told(*event)); });
}

Player::~Player() {
    Provider::Flush();
    server.reset();
    std::filesystem::remove_all(folder);
}

void Player::StartGame() {
    Provider::Flush();
    const auto info = Users::MakeLoggedUserInfoRepository();
    const auto identity = Users::MakePlayerIdentity(info);
    const auto client = MakeApplicationWebClient(identity, std::make_shared<FixedRegion>(), nullptr);
    const std::string prefix = server->UrlPrefix();
    const auto platform = PlatformServices::With(prefix.substr(0, prefix.rfind("/games/")), "vandrel", client);
    const auto account = Users::MakeUserAccountService(Users::MakeUsersService(*platform), {[] { return false; }, nullptr, [] {}});
    const auto settings = std::make_shared<OverrideableGameSettings>(nullptr);
    const auto feature = std::make_shared<Feature>(settings);
    const auto prefs = std::make_shared<UserPlayerPrefsRepository>(identity);

    ServiceProvider::WebClient.Provide([=] { return client; });
    ServiceProvider::PlatformServices.Provide([=] { return platform; });
    ServiceProvider::PlatformUserAccountServiceAdapter.Provide([=] { return account; });
    ServiceProvider::ProvideOverrideableGameSettings.Provide([=] { return settings; });
    ServiceProvider::Feature.Provide([=] { return feature; });
    ServiceProvider::UserPlayerPrefs.Provide([=] { return prefs; });
    RepositoryProvider::LoggedUserInfoRepository.Provide([=] { return info; });
    RegisterEconomy();
}

void Player::LogIn(const std::string& name) {
    const auto platform = ServiceProvider::PlatformServices();
    const JsonObject made = Get(platform->WebClient()->Post(platform->ApiUrl() + "/games/vandrel/accounts")->Send()).BodyAsJsonObject();
    Users::User user = Users::User::NewGuest(made.GetString("accountId"), made.GetString("accessToken"), made.GetString("refreshToken"));
    user.Profile.Name = name;
    const auto session = Users::SessionManager::Default();
    session->HasUser() ? session->ReplaceUser(user) : session->SetNewUser(user);
}

std::map<std::string, std::int64_t> Player::Ledger() {
    const auto platform = ServiceProvider::PlatformServices();
    const auto answer = Get(platform->WebClient()
                                ->Get(platform->ApiUrl() + "/games/vandrel/users/:userId/resources")
                                ->ReplacePathParam("userId", ServiceProvider::PlatformUserAccountServiceAdapter()->GetUserId().Value)
                                ->Send());
    std::map<std::string, std::int64_t> amounts;
    for (const JsonObject& one : answer.BodyAsJsonObject().GetJsonArray("user_resources").Objects())
        amounts[one.GetString("name")] = one.GetLong("amount");
    return amounts;
}

}  // namespace Vandrel::Economy
