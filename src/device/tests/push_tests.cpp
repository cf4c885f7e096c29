/*
 * Takes one push token through two players. The device keeps it once a registration has succeeded,
 * and gives it up when the player it is registered for unregisters and the server can be reached.
 */
#include "backend/accessors.h"
#include "backend/player_prefs.h"
#include "push/push_tokens.h"
#include "logged_in_player.h"

namespace Vandrel::Device {
namespace {

TEST_F(LoggedInPlayer, ThePushTokenBelongsToWhoeverPlays) {
    const auto device = std::make_shared<LocalPlayerPrefsRepository>();
    PushNotificationsService push(ServiceProvider::PlatformServices(), device);
    const auto kept = [&] { return device->GetString("PushNotificationToken", "none"); };
    const Users::User ana = *Users::SessionManager::Default()->User();
    Get(push.Register(ana.Id, ""));
    EXPECT_NE(error, "");
    Get(push.Register(ana.Id, "t1"));
    EXPECT_EQ(kept(), "t1");
    server.reset();
    // With the server gone this succeeds only because the same token was registered for the same
    // player before.
    Get(push.Register(ana.Id, "t1"), 20);
    EXPECT_EQ(error, "") << "the platform knows it already";
    Get(push.UnregisterNotificationToken(ana.Id), 20);
    EXPECT_NE(error, "");
    EXPECT_EQ(kept(), "t1");
    SwitchOnServer();
    const Users::User ben = LogIn("ben");
    Get(push.UnregisterNotificationToken(ben.Id));
    EXPECT_EQ(kept(), "t1") << "another player's";
    // Now the token is Ben's, so the same call that left it alone above clears it.
    Get(push.Register(ben.Id, "t1"));
    Get(push.UnregisterNotificationToken(ben.Id));
    EXPECT_EQ(error, "");
    EXPECT_EQ(kept(), "none");
}

}  // namespace
}  // namespace Vandrel::Device
