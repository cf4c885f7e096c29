#pragma once

#include "streams/observable.h"

namespace Vandrel {
class PlatformServices;
}

namespace Vandrel::Friends {

struct Friend {
    std::string Provider, ProviderUserId;  // who found them, and who they are there
    std::string Name, Picture;             // the picture's address; may be empty
    bool operator==(const Friend&) const = default;
};

enum class FacebookTrackingMode { ENABLED = 0, LIMITED = 1 };  // of the player's login there: each has tokens of its own

// Where to look for friends.
struct FriendsProvider {
    std::string name;
    std::map<std::string, std::string> configurations;

    static FriendsProvider ApplicationProvider() { return {"application", {}}; }
    static FriendsProvider FacebookProvider(const std::string& token, FacebookTrackingMode mode = FacebookTrackingMode::ENABLED) {
        return {"facebook", {{mode == FacebookTrackingMode::LIMITED ? "authentication-token" : "access-token", token}}};
    }
    static FriendsProvider RecentInteractionsProvider(const std::string& scope) { return {"recent_interactions", {{"scope", scope}}}; }
};

class FriendsException : public std::runtime_error {
public:
    FriendsException(std::string code, std::string message)
        : std::runtime_error(code + ": " + message), ErrorCode(std::move(code)), RawMessage(std::move(message)) {}
    std::string ErrorCode, RawMessage;
};
class CannotListFriendsException final : public FriendsException {
    using FriendsException::FriendsException;
};
class CannotInviteFriendException final : public FriendsException {
    using FriendsException::FriendsException;
};
class CannotShareInviteException final : public FriendsException {
    using FriendsException::FriendsException;
};
class InvalidFriendConfiguration final : public std::runtime_error {  // no provider to ask
    using std::runtime_error::runtime_error;
};
class InvalidFriendExceptions final : public std::runtime_error {  // a friend without provider or id
    using std::runtime_error::runtime_error;
};

class FriendsService {
public:
    // `share` puts a text before the player to pass on, and tells whether it could.
    FriendsService(std::shared_ptr<PlatformServices> platform, std::string invitationLink, std::function<bool(const std::string& text)> share)
        : _platform(std::move(platform)), _invitationLink(std::move(invitationLink)), _share(std::move(share)) {}

    Observable<std::vector<Friend>> GetFriends(const std::string& userId, const std::vector<FriendsProvider>& friendsProviders) const;
    const std::vector<Friend>& GetFriendsFromCache() const { return *_known; }  // as they were listed last, and who accepted since
    Observable<Unit> CreateFriendInvitation(const std::string& userId, const std::string& inviteMessage) const;
    Observable<Friend> AcceptFriend(const std::string& userId, const std::string& inviteCode) const;

private:
    std::shared_ptr<PlatformServices> _platform;
    std::string _invitationLink;  // to which the code is added
    std::function<bool(const std::string&)> _share;
    std::shared_ptr<std::vector<Friend>> _known = std::make_shared<std::vector<Friend>>();
};

}  // namespace Vandrel::Friends
