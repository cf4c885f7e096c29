#pragma once

#include "economy/user_resources.h"

namespace Vandrel {
class IWebClient;
class PlatformServices;
}  // namespace Vandrel

namespace Vandrel::Economy {

// A change that the backend refused, or that didn't reach it.
class UserResourceException : public std::runtime_error {
public:
    UserResourceException(const std::exception_ptr& source, const std::string& userId, const std::vector<ModifyResourceEvent>& changes);
    std::exception_ptr Source;
    bool Refused;  // for good; else the same may go through later
};

// The platform's resources over HTTP.
class PlatformResources {
public:
    explicit PlatformResources(const PlatformServices& platform);
    Observable<std::vector<QlvUserResource>> Read(const std::string& userId) const;
    bool KnowsRepeatedChanges() const;  // by their id
    // All of them or none.
    Observable<Unit> Modify(const std::vector<ModifyResourceEvent>& changes, const std::string& userId, const std::string& requestId) const;

private:
    std::string _apiUrl, _gameId;
    std::shared_ptr<IWebClient> _webClient;
};

}  // namespace Vandrel::Economy
