#pragma once

#include "economy/lives.h"
#include "platform/backend_service.h"
#include "platform/repositories.h"
#include "streams/subject.h"

namespace Vandrel::Economy::Platform {

// Works out how a resource that grows by itself has grown since it was last read.
class ResourceSnapshotService {
public:
    ResourceSnapshotService(std::shared_ptr<IClock> clock, std::shared_ptr<InMemoryUserResourcesConfiguration> configurations)
        : _clock(std::move(clock)), _configurations(std::move(configurations)) {}
    void Put(const std::vector<UserResource>& userResources);
    Maybe<UserResource> Get(const UserResource& userResource) const;  // none: it doesn't grow
    UserResource LapseTime(const UserResource& resource, DateTime lastTime, const UserResourceConfiguration& configuration) const;

private:
    std::shared_ptr<IClock> _clock;
    std::shared_ptr<InMemoryUserResourcesConfiguration> _configurations;
    std::map<std::string, ResourceSnapshot> _snapshots;
};

// The package as its host sees it.
class UserResourcesServices {
public:
    UserResourcesServices(BackendUserResourcesService backend, std::shared_ptr<IClock> clock);

    Observable<std::vector<UserResource>> SyncUserResources(const std::string& userId);
    Observable<std::vector<UserResource>> OnResourcesSynced() const { return _synced.AsObservable(); }
    // The copy changes at once and isn't taken back when the backend refuses; the next synchronisation replaces it.
    Observable<Unit> ModifyResources(const std::vector<UserResourceOperation>& operations, const std::string& userId, const std::string& requestId);
    bool HasResources() const { return !_repositories.UserResources->Get().empty(); }

    UserResource GetResource(const std::string& resourceId) const { return _repositories.UserResources->Get(resourceId); }
    std::vector<UserResource> GetResources() const { return _repositories.UserResources->Get(); }
    UserResource GetTimedResource(const std::string& resourceId) const;  // with what has grown meanwhile
    UserResourceConfiguration GetResourceConfiguration(const std::string& id) const { return _repositories.UserResourcesConfiguration->Get(id); }
    void ApplyResourceRule(const std::string& ruleId);  // to the copy alone
    Observable<Unit> SyncResourcesRules();
    Observable<Unit> SyncResourcesConfigurations();

private:
    void Apply(const std::string& action, const std::string& resource, std::int64_t amount);

    BackendUserResourcesService _backend;
    Repositories _repositories;
    ResourceSnapshotService _snapshots;
    Subject<std::vector<UserResource>> _synced;
    Lifetime _life;
};

}  // namespace Vandrel::Economy::Platform
