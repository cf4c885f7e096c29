#include "spare/friend_providers.h"

namespace Vandrel::Friends {

using Providers = std::vector<FriendsProvider>;

ProviderConfigurations::Builder& ProviderConfigurations::Builder::WithApplicationFriends() {
    _made.HasApplicationFriends = true;
    return *this;
}
ProviderConfigurations::Builder& ProviderConfigurations::Builder::WithFacebookFriends(std::shared_ptr<IFacebookConfigurationService> service) {
    _made.HasFacebookFriends = true;
    _made.FacebookConfigurationService = std::move(service);
    return *this;
}
ProviderConfigurations::Builder& ProviderConfigurations::Builder::WithRecentInteractions(const std::string& scope) {
    _made.HasRecentInteractions = true;
    _made.RecentInteractionScope = scope;
    return *this;
}
ProviderConfigurations ProviderConfigurations::Builder::Build() const {
    if (!_made.HasApplicationFriends && !_made.HasFacebookFriends && !_made.HasRecentInteractions)
        throw InvalidFriendConfiguration("nobody to ask for friends");
    if (_made.HasFacebookFriends && !_made.FacebookConfigurationService) throw InvalidFriendConfiguration("nobody has a token for Facebook");
    return _made;
}

Observable<Providers> ProvidersFrom(const ProviderConfigurations& configurations) {
    Providers known;
    if (configurations.HasApplicationFriends) known.push_back(FriendsProvider::ApplicationProvider());
    if (configurations.HasRecentInteractions && configurations.RecentInteractionScope)
        known.push_back(FriendsProvider::RecentInteractionsProvider(*configurations.RecentInteractionScope));
    if (!configurations.HasFacebookFriends || !configurations.FacebookConfigurationService) return Observable<Providers>::Return(known);
    return configurations.FacebookConfigurationService->GetAccessToken()
        .TakeOne()
        .Select([known](const std::string& token) {
            Providers all = known;
            all.push_back(FriendsProvider::FacebookProvider(token));
            return all;
        })
        .Catch(Observable<Providers>::Return(known))
        .DefaultIfEmpty(known);
}

}  // namespace Vandrel::Friends
