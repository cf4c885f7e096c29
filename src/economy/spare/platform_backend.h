#pragma once

#include "spare/platform_model.h"
#include "streams/observable.h"

namespace Vandrel {
class IWebClient;
class PlatformServices;
}  // namespace Vandrel

namespace Vandrel::Economy::Platform {

// The platform's resources over HTTP.
class BackendUserResourcesService {
public:
    explicit BackendUserResourcesService(const PlatformServices& platform);

    Observable<std::vector<UserResource>> GetResources(const std::string& userId) const;
    Observable<UserResource> GetResource(const std::string& userId, const std::string& resourceId) const;  // exact
    Observable<std::vector<UserResourceConfiguration>> GetResourcesConfigurations() const;
    Observable<std::vector<UserResourceRule>> GetResourcesRules() const;
    Observable<Unit> UpdateResources(const std::vector<UserResourceOperation>& operations, const std::string& userId) const;  // all or none
    Observable<Unit> UpdateResource(const UserResourceOperation& operation, const std::string& userId) const;

private:
    std::string _apiUrl, _gameId;
    std::shared_ptr<IWebClient> _webClient;
};

}  // namespace Vandrel::Economy::Platform
