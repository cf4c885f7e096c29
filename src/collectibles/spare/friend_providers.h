#pragma once

#include "friends/friends_service.h"

namespace Vandrel::Friends {

class IFacebookConfigurationService {
public:
    virtual ~IFacebookConfigurationService() = default;
    virtual Observable<std::string> GetAccessToken() = 0;
};

// Where a host wants friends looked for, before it is known whether each place can be asked.
struct ProviderConfigurations {
    bool HasApplicationFriends = false, HasFacebookFriends = false, HasRecentInteractions = false;
    std::shared_ptr<IFacebookConfigurationService> FacebookConfigurationService;
    Maybe<std::string> RecentInteractionScope;

    class Builder;
};

class ProviderConfigurations::Builder {
public:
    Builder& WithApplicationFriends();
    Builder& WithFacebookFriends(std::shared_ptr<IFacebookConfigurationService> service);
    Builder& WithRecentInteractions(const std::string& scope);
    ProviderConfigurations Build() const;  // throws InvalidFriendConfiguration where nobody, or nobody's token, could be asked

private:
    ProviderConfigurations _made;
};

// One list. Whoever can't be asked is left out without an error.
Observable<std::vector<FriendsProvider>> ProvidersFrom(const ProviderConfigurations& configurations);

}  // namespace Vandrel::Friends
