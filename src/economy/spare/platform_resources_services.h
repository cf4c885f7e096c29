#pragma once

#include "economy/lives.h"
#include "spare/platform_backend.h"
#include "spare/platform_repositories.h"
#include "streams/subject.h"

namespace Vandrel::Economy::Platform {

// Works out how a resource that grows by itself has grown since it was last read: by one each period.
class ResourceSnapshotService {
public:
    ResourceSnapshotService(std::shared_ptr<IClock> clock, std::shared_ptr<InMemoryUserResourcesConfiguration> configurations)
        : _clock(std::move(clock)), _configurations(std::move(configurations)) {}
    void Put(const std::vector<UserResource>& userResources, DateTime dateTime);
    Maybe<UserResource> Get(const UserResource& userResource) const;  // none: it doesn't grow
    UserResource LapseTime(const UserResource& resource, DateTime lastTime, const UserResourceConfiguration& configuration) const;

private:
    std::shared_ptr<IClock> _clock;
    std::shared_ptr<InMemoryUserResourcesConfiguration> _configurations;
    std::map<std::string, ResourceSnapshot> _snapshots;
};

// The package as its host sees it. All of its copies are changed on the main thread only.
class UserResourcesServices {
public:
    UserResourcesServices(BackendUserResourcesService backend, std::shared_ptr<IClock> clock);
    static std::shared_ptr<UserResourcesServices> Of(const PlatformServices& platform);  // one for the whole program, whatever comes later

    Observable<std::vector<UserResource>> SyncUserResources(const std::string& userId);
    Observable<std::vector<UserResource>> OnResourcesSynced() const { return _synced.AsObservable(); }
    // The copy changes at once and isn't taken back when the backend refuses; the next synchronisation replaces it.
    Observable<Unit> ModifyResources(const std::vector<UserResourceOperation>& operations, const std::string& userId);
    Observable<Unit> ModifyResource(const UserResourceOperation& operation, const std::string& userId) { return ModifyResources({operation}, userId); }

    Observable<UserResource> GetResource(const std::string& resourceId) const;
    Observable<std::vector<UserResource>> GetResources() const;
    Observable<UserResource> GetTimedResource(const std::string& resourceId);  // with what has grown meanwhile
    Observable<UserResourceConfiguration> GetResourceConfiguration(const std::string& resourceId) const;
    Observable<Unit> ApplyResourceRule(const std::string& ruleId);  // to the copy alone
    Observable<Unit> SyncResourcesRules() const;
    Observable<Unit> SyncResourcesConfigurations() const;

private:
    void Apply(const std::string& action, const std::string& resource, std::int64_t amount);

    BackendUserResourcesService _backend;
    std::shared_ptr<IClock> _clock;
    ResourceSnapshotService _snapshots;
    Subject<std::vector<UserResource>> _synced;
    Lifetime _life;
};

}  // namespace Vandrel::Economy::Platform
