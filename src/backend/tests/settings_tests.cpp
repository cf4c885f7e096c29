#include <gtest/gtest.h>

#include <filesystem>

#include "backend/application_client.h"
#include "backend/campaign.h"
#include "backend/overrideable_game_settings.h"
#include "backend/platform_services.h"
#include "backend/player_prefs.h"
#include "backend/region.h"
#include "backend/remote_settings.h"
#include "backend/server_time.h"
#include "backend/settings.h"
#include "engine/preferences.h"
#include "foundation/application_settings.h"
#include "foundation/numbers.h"
#include "foundation/properties.h"
#include "server/local_server.h"
#include "spare/event_sender.h"
#include "spare/new_prefs.h"
#include "spare/single_player_rank.h"
#include "stand_ins/identity.h"
#include "streams/scheduler.h"
#include "streams/subject.h"
#include "stand_ins/scripted_server.h"

namespace Vandrel {
namespace {

// All of the backend access, as the program puts it together.
struct SettingsTests : testing::Test {
    MainLoop loop;
    Lifetime life;
    std::shared_ptr<Somebody> player = std::make_shared<Somebody>();
    std::shared_ptr<LocalPlayerPrefsRepository> prefs = std::make_shared<LocalPlayerPrefsRepository>();
    std::shared_ptr<IRegionService> region;
    std::shared_ptr<IWebClient> client;
    std::shared_ptr<PlatformServices> platform;
    std::shared_ptr<CampaignService> campaign;
    std::map<std::string, std::string> userProperties;
    std::shared_ptr<GetRemoteConfiguration> remote;
    std::shared_ptr<OverrideableGameSettings> settings;

    SettingsTests() {
        Preferences::Open("");
        player->isNew = true;
    }
    void Use(const std::string& backend, const std::string& platformUrl) {
        ScriptableUnitySettings application;
        application.Add("BackendUrl", backend);
        UnityApplicationSettings::Use(application);
        region = std::make_shared<RegionService>(prefs, std::make_shared<GetGeoIp>(platformUrl), [this] { return RegionsOf(*settings); });
        client = MakeApplicationWebClient(player, region, nullptr);
        platform = std::make_shared<PlatformServices>(platformUrl, "vandrel", client);
        const auto userPrefs = std::make_shared<UserPlayerPrefsRepository>(player);
        campaign = std::make_shared<CampaignService>(
            std::make_shared<BackendCampaignAPI>(player, std::make_shared<PlayerPrefsCampaignRepository>(userPrefs, player), client),
            [this](const std::string& key, const std::string& value) { userProperties[key] = value; });
        remote = std::make_shared<GetRemoteConfiguration>(platform, player, campaign, region);
        settings = std::make_shared<OverrideableGameSettings>(std::make_shared<PlatformRemoteConfigService>(remote, platform));
    }
    int Run(const Observable<Unit>& stream) {
        int items = 0;
        stream.Subscribe(life, [&] { ++items; });
        loop.Settle();
        loop.Advance(TimeSpan::FromSeconds(7));
        return items;
    }
};

TEST_F(SettingsTests, AFreshInstallationIsConfiguredByTheGamesOwnServer) {
    const auto data = std::filesystem::temp_directory_path() / ("backend-test-" + std::to_string(::getpid()));
    {
        Server::LocalServer server({data.string(), HOUSE_ASSETS, data.string(), 0, {}});
        Use(server.BackendUrl(), ReplacedAll(server.UrlPrefix(), "/games/", ""));
        EXPECT_EQ(Run(region->InitializeRegion()), 1);
        EXPECT_EQ(region->GetIpRegion().size(), 2u);
        EXPECT_EQ(Run(remote->GetForGuestUser()), 1);
        EXPECT_TRUE(settings->GetBool("pawn_feature", false)) << "the server's configuration hasn't arrived";
    }
    std::filesystem::remove_all(data);
}

TEST_F(SettingsTests, WhatWasFetchedLastCountsAlsoWithoutAServer) {
    {
        ScriptedServer server(
            {{200, R"({"a":"x","last_level":30,"shop_feature":false,"none":null,"deep":{"b":1},"bonus_enabled":"maybe"})"}, {200, R"({"a":"y"})"}});
        Use("", server.Url());
        EXPECT_EQ(Run(remote->GetForGuestUser()), 1);
        EXPECT_EQ(server.Requests()[0].line, "POST /games/vandrel/users/guest-user/parameters-value HTTP/1.1");
        EXPECT_EQ(settings->GetInt("last_level", 0), 30);
        EXPECT_FALSE(settings->GetBool("shop_feature", true));
        EXPECT_EQ(settings->GetString("DEEP", ""), "{\n  \"b\": 1\n}");
        EXPECT_TRUE(settings->GetBool("bonus_enabled", true)) << "what can't be read leaves the default";
        settings->OverrideFeature("shop_feature", "True");
        EXPECT_TRUE(settings->GetBool("shop_feature", true));

        Use("", server.Url());  // as after a restart
        EXPECT_EQ(settings->GetInt("last_level", 0), 30);
        EXPECT_EQ(Run(remote->GetForGuestUser()), 1);
        EXPECT_EQ(settings->GetInt("last_level", 0), 0) << "what the latest answer lacks is gone";
    }
    EXPECT_EQ(Run(remote->GetForGuestUser()), 1) << "a failed synchronisation goes on too";
    EXPECT_EQ(settings->GetString("a", ""), "y");
    Preferences::SetString("platform_remote_configurations_cached", "[{\"Key");
    Use("", "http://127.0.0.1:1");
    EXPECT_EQ(settings->GetString("a", "default"), "default");
}

TEST_F(SettingsTests, ARefusedSynchronisationIsFinalAndALostOneIsNot) {
    for (const auto& [answers, requests] : std::vector<std::pair<std::vector<ScriptedServer::Answer>, std::size_t>>{{{{403, "no"}}, 1}, {{}, 2}}) {
        ScriptedServer server(answers);
        Use("", server.Url());
        EXPECT_EQ(Run(remote->GetForGuestUser()), 1);
        EXPECT_EQ(server.Requests().size(), requests);
    }
}

TEST_F(SettingsTests, TheCampaignIsEachPlayersOwnAndSurvivesAnOutage) {
    player->id = "7";
    player->token = "t";
    {
        ScriptedServer server({{200, R"({"Campaign":"summer-2-B"})"}});
        Use(server.Url(), server.Url());
        EXPECT_EQ(Run(campaign->Postulate()), 1);
        EXPECT_EQ(server.Requests()[0].body, R"({"lifeState":"new"})");
    }
    EXPECT_EQ(campaign->Segment(), "B");
    EXPECT_EQ(userProperties["ab_test_group"], "summer-2-B");
    Use("http://127.0.0.1:1", "http://127.0.0.1:1");
    EXPECT_EQ(Run(campaign->Postulate()), 1);
    EXPECT_EQ(campaign->Campaign(), "summer-2-B");
    player->id = "8";
    EXPECT_EQ(Run(campaign->Postulate()), 1);
    EXPECT_EQ(campaign->Segment(), "");
}

TEST_F(SettingsTests, ARegionThatCantBeLookedUpIsTheDevices) {
    ScriptedServer server({{200, R"({"country_code":""})"}, {500, ""}, {200, R"({"country_code":"AR"})"}});
    Use("", server.Url());
    EXPECT_EQ(Run(region->InitializeRegion()), 1);
    const std::string device = region->GetRegion();
    EXPECT_FALSE(device.empty());
    Preferences::Delete("region");
    Use("", server.Url());
    EXPECT_EQ(Run(region->InitializeRegion()), 1);
    EXPECT_EQ(region->GetIpRegion(), device);
    Preferences::Delete("region");
    EXPECT_EQ(Run(region->InitializeRegion()), 1);
    region->SetRegion("br");
    EXPECT_EQ(region->GetIpRegion(), "AR") << "servers get their own codes back";
    EXPECT_EQ(region->GetRegion(), "br");

    // Damaged on the disk: what goes with every request must still be a region.
    for (const char* key : {"region", "ip_region"}) Preferences::SetString(key, "a\r\n\x01r and 24 more letters");
    EXPECT_EQ(region->GetIpRegion(), device);
    EXPECT_EQ(region->GetRegion(), device);
}

TEST_F(SettingsTests, ServerTimeIsAskedOnceAndCountedOn) {
    struct Server : IServerTime {
        int asked = 0;
        Subject<DateTime> answer;
        Observable<DateTime> GetUtcTime(const std::string&) override {
            ++asked;
            return answer.AsObservable().Take(1);
        }
    };
    Use("", "http://127.0.0.1:1");
    const auto server = std::make_shared<Server>();
    BackendApiTimeService service(player, server, std::make_shared<LocalTime>(), settings);
    std::vector<DateTime> times;
    const auto ask = [&] { return service.GetUtcNow().Subscribe(life, [&](DateTime time) { times.push_back(time); }); };
    const DateTime noon(2024, 2, 29, 12);

    ask().Dispose();  // whoever asked first has left
    ask();
    ask();
    server->answer.OnNext(noon);
    loop.SetUtc(DateTime(1999, 1, 1));  // the player sets the device's date
    loop.Frame(TimeSpan::FromSeconds(5));
    ask();
    EXPECT_EQ(times, (std::vector<DateTime>{noon, noon, noon.AddSeconds(5)}));
    EXPECT_EQ(server->asked, 2);

    settings->OverrideFeature("enable_time_cache", "false");
    ask();
    server->answer.OnError(std::runtime_error("no connection"));
    EXPECT_EQ(times.back().Year(), 1999) << "the device's time counts";
}

TEST_F(SettingsTests, FlagsHaveTheirDefaults) {
    Use("", "http://127.0.0.1:1");
    EXPECT_TRUE(settings->GetBool("bonus_enabled", true));
    EXPECT_EQ(settings->GetInts("apprater_days", "0;1;4;6"), (std::vector<int>{0, 1, 4, 6}));
    EXPECT_EQ(RegionsOf(*settings).size(), 73u);
    EXPECT_EQ(settings->SwitchesRead(), (std::map<std::string, bool>{{"bonus_enabled", true}})) << "what the game has asked for, and no figures";
    settings->OverrideFeature("apprater_days", "1;2;");
    settings->OverrideFeature("regions", "ar;br;");
    settings->OverrideFeature("bonus_enabled", "false");
    EXPECT_EQ(settings->GetInts("apprater_days", "0;1;4;6"), (std::vector<int>{1, 2}));
    EXPECT_EQ(RegionsOf(*settings), (std::vector<std::string>{"ar", "br"}));
    EXPECT_FALSE(settings->GetBool("bonus_enabled", true));
    EXPECT_EQ(SinglePlayerRankProvider::GetRank(69) * 10 + SinglePlayerRankProvider::GetRank(600), 16);
}

TEST_F(SettingsTests, PreferencesAndOverridesAreReadByTheirOwnKeys) {
    UserPlayerPrefsRepository own(player);
    own.Set("seen", true);
    EXPECT_TRUE(prefs->GetBool("seen", false)) << "without a player it's the device's";
    player->id = "42";
    EXPECT_FALSE(own.GetBool("seen", false));
    own.Set("name", "Ana");
    EXPECT_EQ(prefs->GetString("name-42", ""), "Ana");

    Maybe<std::string> name;
    const NewPrefs later(Observable<std::string>::Return("42"));
    later.SetString("name", "Eva");
    later.GetString("name").Subscribe(life, [&](const Maybe<std::string>& found) { name = found; });
    EXPECT_EQ(name.ValueOr(""), "Eva");
    later.GetString("name", false).Subscribe(life, [&](const Maybe<std::string>& found) { name = found; });
    EXPECT_EQ(name, Nothing);
    prefs->Set("seen", 2);
    EXPECT_FALSE(prefs->GetBool("seen", true));

    ScriptableUnitySettings application;
    application.Add("n", 5);
    UnityApplicationSettings::Use(application);
    LocalProperties::SetProperties(std::make_shared<Properties>(std::map<std::string, std::string>{{"n", "12x"}, {"url", "here"}}));
    EXPECT_EQ(QlvSettings::GetIntOrDefault("n"), 5);
    EXPECT_EQ(QlvSettings::GetStringOrDefault("url"), "here");
    EXPECT_EQ(QlvSettings::GetStringOrDefault("none", "x"), "x");
    LocalProperties::SetProperties(nullptr);
}

TEST(SentEvents, ReachWhoListensToTheirClassOrABaseOfIt) {
    struct Won : SentEvent {
        int stars = 3;
    };
    struct WonAgain final : Won {};
    struct Told final : IEventSenderLogger {
        int times = 0;
        void Log(const SentEvent&) override { ++times; }
    };
    const auto told = std::make_shared<Told>();
    ApplicationEventSender sender(told);
    std::vector<std::string> heard;
    Lifetime life;
    sender.On<Won>().Subscribe(life, [&](const std::shared_ptr<const Won>& won) { heard.push_back("won " + std::to_string(won->stars)); });
    sender.On<WonAgain>().Subscribe(life, [&] { heard.push_back("again " + std::to_string(told->times)); });
    sender.Send(Won());
    sender.Send(WonAgain());
    EXPECT_EQ(heard, (std::vector<std::string>{"won 3", "won 3", "again 2"}));
}

}  // namespace
}  // namespace Vandrel
