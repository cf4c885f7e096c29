#pragma once

#include "platform/model.h"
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
    Observable<std::vector<UserResourceConfiguration>> GetResourcesConfigurations() const;
    Observable<std::vector<UserResourceRule>> GetResourcesRules() const;
    // All of them or none. The same request id again: applied once.
    Observable<Unit> UpdateResources(const std::vector<UserResourceOperation>& operations, const std::string& userId,
                                     const std::string& requestId) const;

private:
    std::string _apiUrl, _gameId;
    std::shared_ptr<IWebClient> _webClient;
};

}  // namespace Vandrel::Economy::Platform
