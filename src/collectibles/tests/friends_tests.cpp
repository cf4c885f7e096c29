#include "backend/accessors.h"
#include "backend/platform_services.h"
#include "friends/friends_service.h"
#include "logged_in_player.h"

namespace Vandrel::Friends {
namespace {

struct Inviting : LoggedInPlayer {
    std::string shared;
    bool canShare = true;
    FriendsService friends{ServiceProvider::PlatformServices(), "game://invite?id=", [this](const std::string& text) {
                               shared = text;
                               return canShare;
                           }};

    static std::string Me() { return Users::SessionManager::Default()->UserId(); }
    std::size_t Known() {
        return Get(friends.GetFriends(Me(), {FriendsProvider::RecentInteractionsProvider("game"), FriendsProvider::ApplicationProvider()})).size();
    }
    std::string Accept(const std::string& code) {
        Get(friends.AcceptFriend(Me(), code));
        return error;
    }
};

TEST_F(Inviting, WhoeverAcceptsAnInvitationIsAFriendOfTheInviter) {
    const Users::User ana = *Users::SessionManager::Default()->User();
    EXPECT_EQ(Known(), 0u);
    Get(friends.CreateFriendInvitation(Me(), "Come and play!"));
    const std::string before = "Come and play! game://invite?id=";
    ASSERT_TRUE(shared.starts_with(before) && shared.size() > before.size() + 20) << shared;
    const std::string code = shared.substr(before.size());
    EXPECT_NE(Accept(code), "") << "one's own";
    EXPECT_NE(Accept("nobodys"), "");

    LogIn("Ben");
    EXPECT_EQ(Accept(code), "");
    EXPECT_EQ(Accept(code), "") << "again, after a lost answer";
    EXPECT_EQ(friends.GetFriendsFromCache().size(), 1u);
    EXPECT_EQ(Known(), 1u);
    Become(ana);
    EXPECT_EQ(Known(), 1u);
}

TEST_F(Inviting, FailuresAreTold) {
    canShare = false;
    Get(friends.CreateFriendInvitation(Me(), "Come!"));
    EXPECT_EQ(error, "UNKOWN: The Share Service is unavailable.");
    Get(friends.GetFriends(Me(), {}));
    EXPECT_NE(error, "");
    Get(friends.GetFriends(Me(), {{"pigeons", {}}}));
    EXPECT_NE(error, "");
}

}  // namespace
}  // namespace Vandrel::Friends
