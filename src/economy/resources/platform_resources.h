#pragma once

#include "economy/user_resources.h"
#include "platform/model.h"

namespace Vandrel::Economy {

namespace Platform {
class UserResourcesServices;
}

// Between the platform's records and the game's: milliseconds there, seconds here.
class QlvResourceMapper {
public:
    static std::vector<QlvUserResource> ToQlvResources(const std::vector<Platform::UserResource>& resources);
    static std::vector<Platform::UserResourceOperation> ToUserResourceOperationList(const std::vector<QlvUserResource>& resources,
                                                                                    ResourceEventOperation operation);
};

// A change that the backend refused, or that didn't reach it.
class UserResourceException : public std::runtime_error {
public:
    UserResourceException(const std::exception_ptr& source, const std::string& userId,
                          const std::vector<Platform::UserResourceOperation>& operations);
    std::exception_ptr Source;
    bool Refused;  // for good; else the same may go through later
};

class QlvUserResourcesService {
public:
    explicit QlvUserResourcesService(std::shared_ptr<Platform::UserResourcesServices> platform) : _platform(std::move(platform)) {}
    Observable<std::vector<QlvUserResource>> SyncUserResources(const std::string& userId) const;
    Observable<Unit> ModifyResources(const std::vector<Platform::UserResourceOperation>& operations, const std::string& userId,
                                     const std::string& requestId) const;

private:
    std::shared_ptr<Platform::UserResourcesServices> _platform;
};

}  // namespace Vandrel::Economy
