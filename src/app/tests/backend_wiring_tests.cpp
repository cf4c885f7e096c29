/*
 * Tests how the started game and its server settings fit together. The first test follows the path
 * from region to remote configuration to switches, then logs in as a guest and looks through the
 * support details. The second gives incomplete application settings to the server's start.
 */
#include <gtest/gtest.h>

#include <filesystem>

#include "backend/accessors.h"
#include "backend/game_settings.h"
#include "backend/region.h"
#include "backend/remote_settings.h"
#include "backend/server_time.h"
#include "collectibles/switches.h"
#include "engine/program.h"
#include "engine/resources.h"
#include "foundation/application_settings.h"
#include "own_server.h"
#include "stand_ins/headless.h"
#include "start.h"
#include "streams/observable.h"
#include "users/delete_account.h"
#include "users/register.h"
#include "users/user_account.h"

namespace Vandrel {
namespace {

TEST(BackendWiring, AGameWithoutASettledServerIsConfiguredByItsOwn) {
    Program::Options options = Headless();
    // The year expected from the time service comes from this date, not from the machine's clock.
    options.utc = DateTime(2024, 2, 29);
    Program program(options);
    StartGame();

    Lifetime life;
    bool isConfigured = false;
    DateTime time;
    // The answers need not be there when Subscribe returns, so the program's clock is advanced by
    // a second before the checks.
    ServiceProvider::RegionService()
        ->InitializeRegion()
        .SelectMany([] { return ActionsProvider::GetRemoteConfiguration()->GetForGuestUser(); })
        .Subscribe(life, [&] { isConfigured = Switches::Collectibles(*ServiceProvider::GameSettings()); });
    ServiceProvider::TimeService()->GetUtcNow().Subscribe(life, [&](DateTime now) { time = now; });
    program.Advance(TimeSpan::FromSeconds(1));
    EXPECT_TRUE(isConfigured);
    EXPECT_EQ(time.Year(), 2024);

    // Whoever knows the address of a guest has the journey, so the help centre gets everything but that.
    const auto account = ServiceProvider::PlatformUserAccountServiceAdapter();
    account->InitUser().ContinueWith([] { return Users::LoginWithEmail("guest@guest-12ab.example.org"); }).Subscribe(life);
    program.Advance(TimeSpan::FromSeconds(1));
    EXPECT_TRUE(account->GetUserEmail().IsGuest());
    for (const auto& [name, value] : ServiceProvider::SupportInfo()->Get()) EXPECT_EQ(value.find("@guest-"), std::string::npos) << name;
}

TEST(OwnServer, AnotherOneNeedsBothItsAddresses) {
    Program program(Headless());
    for (const char* given : {"BackendUrl", "UrlPrefix"}) {
        ScriptableUnitySettings settings;
        // Each round fills in one name and leaves the other empty: with BackendUrl given,
        // UrlPrefix is "", and then the other way round.
        for (const char* name : {"BackendUrl", "UrlPrefix"}) settings.Add(name, name == given ? "http://127.0.0.1:8080/" : "");
        UnityApplicationSettings::Use(settings);
        EXPECT_THROW(StartOwnServer(), std::runtime_error) << given;
    }
    // The settings hold for the whole process, so the game's own are put back for the tests that
    // follow.
    UnityApplicationSettings::Use(ScriptableUnitySettings::FromText(*Resources::Text("Settings/ApplicationSettings.json")));
}

}  // namespace
}  // namespace Vandrel
