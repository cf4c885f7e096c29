#pragma once

#include "engine/asset.h"
#include "spare/friend_widgets.h"

// Screens that show the friends' widgets at work: Demo/Friends, FriendsFilter, FriendSearch, InviteFriend. What happens is
// logged.
namespace Vandrel::Friends {

class DemoConfiguration final : public Asset {
public:
    std::string userId = Field("userId", &userId, "");  // empty: whoever plays
    std::string facebookAccessToken = Field("facebookAccessToken", &facebookAccessToken, "");
    std::string recentInteractionsScope = Field("recentInteractionsScope", &recentInteractionsScope, "game");
};

// What all of them need.
class FriendsDemo : public Component {
public:
    void Use(std::function<std::string()> currentUser) { _currentUser = std::move(currentUser); }

protected:
    std::string UserId() const { return _config->userId.empty() ? _currentUser() : _config->userId; }
    void Show(const Ref<FriendsCollectionWidget>& widget, const std::string& scope);

    std::shared_ptr<DemoConfiguration> _config = Field("config", &_config);

private:
    std::function<std::string()> _currentUser;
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
