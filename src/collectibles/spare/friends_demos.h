#pragma once

#include "engine/asset.h"
#include "spare/friend_widgets.h"

namespace Vandrel {
class IWebClient;
class PlatformServices;
}  // namespace Vandrel

// Screens that show the friends' widgets at work: Demo/Friends, FriendsFilter, FriendSearch, InviteFriend. What happens is
// logged.
namespace Vandrel::Friends {

class DemoConfiguration final : public Asset {
public:
    std::string userId = Field("userId", &userId, "");                 // empty: whoever plays
    std::string accessToken = Field("accessToken", &accessToken, "");  // that user's
    std::string facebookAccessToken = Field("facebookAccessToken", &facebookAccessToken, "");
    std::string recentInteractionsScope = Field("recentInteractionsScope", &recentInteractionsScope, "game");
    // Where invitations lead, "https://play.example", and where a phone without the game finds it. Empty: to the game on this machine.
    std::string dynamicLinkDomain = Field("dynamicLinkDomain", &dynamicLinkDomain, "");
    std::string appStoreId = Field("appStoreId", &appStoreId, "");

    std::string InvitationLink() const;  // without the code at its end; empty: the game's own
};

namespace DemoUtilities {
std::shared_ptr<IWebClient> WebClient(const std::string& accessToken);
// The server that `game` has, asked as the owner of the token. The game goes on with its own player.
std::shared_ptr<PlatformServices> InitializePlatformServicesWith(const PlatformServices& game, const std::string& accessToken);
}  // namespace DemoUtilities

// What all of them need.
class FriendsDemo : public Component {
public:
    struct Parts {
        std::function<std::string()> currentUser;
        std::function<FriendsCollectionWidget::Parts(const DemoConfiguration&)> friends;
        std::function<InviteFriendButtonWidget::Invite(const DemoConfiguration&)> invite;
    };
    void Use(Parts parts) { _parts = std::move(parts); }

protected:
    std::string UserId() const { return _config->userId.empty() ? _parts.currentUser() : _config->userId; }
    void Show(const Ref<FriendsCollectionWidget>& widget, const std::string& scope);

    std::shared_ptr<DemoConfiguration> _config = Field("config", &_config);
    Parts _parts;
};

// With an input it filters, too.
class DemoFriendsCollectionWidget final : public FriendsDemo {
    void OnStarted() override;
    Ref<FriendsCollectionWidget> _widget = Field("widget", &_widget);
    Ref<TextInput> _inpSearch = Field("inpSearch", &_inpSearch, Ref<TextInput>());
};

class DemoFriendSearchWidget final : public FriendsDemo {
    void OnStarted() override;
    Ref<FriendToggleSearchWidget> _widget = Field("widget", &_widget);
};

class DemoInviteFriendButtonWidget final : public FriendsDemo {
    void OnStarted() override;
    Ref<InviteFriendButtonWidget> _widget = Field("widget", &_widget);
};

// Stands in where the server knows no friends yet.
std::vector<Friend> InMemoryGetFriends();

}  // namespace Vandrel::Friends
