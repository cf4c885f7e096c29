#include "spare/platform_resources_services.h"

#include "foundation/numbers.h"
#include "foundation/provider.h"
#include "lives/user_lives.h"

namespace Vandrel::Economy::Platform {

void ResourceSnapshotService::Put(const std::vector<UserResource>& userResources, DateTime dateTime) {
    for (const UserResource& resource : userResources) _snapshots[Lowered(resource.Name)] = {resource, dateTime};
}

// The copy's names are in lower case, those of the configurations as they came.
Maybe<UserResource> ResourceSnapshotService::Get(const UserResource& userResource) const {
    const auto found = _snapshots.find(Lowered(userResource.Name));
    if (found == _snapshots.end() || !found->second.UserResource.HasTime()) return Nothing;
    const ResourceSnapshot& snapshot = found->second;
    return LapseTime(snapshot.UserResource, snapshot.LastSnapshotTime, _configurations->Get(snapshot.UserResource.Name));
}

UserResource ResourceSnapshotService::LapseTime(const UserResource& resource, DateTime lastTime,
                                                const UserResourceConfiguration& configuration) const {
    const std::int64_t period = configuration.AutoIncrementalPeriod.Value(), upTo = configuration.AutoIncrementalUpTo.Value();
    if (period <= 0) throw std::invalid_argument("the resource " + resource.Name + " has no period to grow in");
    const std::int64_t elapsed = (_clock->Now() - lastTime).Ticks() / TimeSpan::TicksPerMillisecond;
    const std::int64_t running = elapsed + period - resource.RemainingTime.Value();  // since the current period began
    const std::int64_t grown = resource.Amount + running / period;
    const std::int64_t amount = grown < configuration.MinimumAmount ? configuration.MinimumAmount : std::min(grown, upTo);
    return {resource.Name, amount, amount == upTo ? Maybe<std::int64_t>() : Maybe<std::int64_t>(period - running % period)};
}

UserResourcesServices::UserResourcesServices(BackendUserResourcesService backend, std::shared_ptr<IClock> clock)
    : _backend(std::move(backend)), _clock(clock), _snapshots(std::move(clock), Repositories::UserResourcesConfiguration()) {}

std::shared_ptr<UserResourcesServices> UserResourcesServices::Of(const PlatformServices& platform) {
    return Provider::GetOrInstanciate<UserResourcesServices>(
        [&] { return std::make_shared<UserResourcesServices>(BackendUserResourcesService(platform), std::make_shared<SystemClock>()); });
}

Observable<std::vector<UserResource>> UserResourcesServices::SyncUserResources(const std::string& userId) {
    return _backend.GetResources(userId)
        .Do([this](const std::vector<UserResource>& resources) {
            _snapshots.Put(resources, _clock->Now());
            Repositories::UserResources()->Add(resources);
            _synced.OnNext(resources);
        })
        .BoundTo(_life);
}

void UserResourcesServices::Apply(const std::string& action, const std::string& resource, std::int64_t amount) {
    const UserResource now = Repositories::UserResources()->Get(resource);
    const std::string how = Lowered(action);
    if (how == "increment") Repositories::UserResources()->Add(now.Increment(amount));
    else if (how == "decrement") Repositories::UserResources()->Add(now.Decrement(amount));
    else throw OperationActionNotFoundException(how);
}

Observable<Unit> UserResourcesServices::ModifyResources(const std::vector<UserResourceOperation>& operations, const std::string& userId) {
    return Observable<Unit>::Defer([=, this] {
               for (const UserResourceOperation& operation : operations)
                   Apply(operation.Action, operation.ResourceName(), operation.ResourceAmount());
               return operations.empty() ? Observable<Unit>::Return(Unit()) : _backend.UpdateResources(operations, userId);
           })
        .BoundTo(_life);
}

Observable<UserResource> UserResourcesServices::GetResource(const std::string& resourceId) const {
    return Observable<UserResource>::Start([resourceId] { return Repositories::UserResources()->Get(resourceId); });
}
Observable<std::vector<UserResource>> UserResourcesServices::GetResources() const {
    return Observable<std::vector<UserResource>>::Start([] { return Repositories::UserResources()->Get(); });
}
Observable<UserResource> UserResourcesServices::GetTimedResource(const std::string& resourceId) {
    return GetResource(resourceId).Select([this](const UserResource& now) { return _snapshots.Get(now).ValueOr(now); }).BoundTo(_life);
}
Observable<UserResourceConfiguration> UserResourcesServices::GetResourceConfiguration(const std::string& resourceId) const {
    return Observable<UserResourceConfiguration>::Start([resourceId] { return Repositories::UserResourcesConfiguration()->Get(resourceId); });
}

Observable<Unit> UserResourcesServices::ApplyResourceRule(const std::string& ruleId) {
    return Observable<Unit>::Start([ruleId, this] {
               const UserResourceRule rule = Repositories::ResourcesRules()->Get(ruleId);
               Apply(rule.Action, rule.Name, rule.Amount);
           })
        .BoundTo(_life);
}
Observable<Unit> UserResourcesServices::SyncResourcesRules() const {
    return _backend.GetResourcesRules().Do([](const std::vector<UserResourceRule>& all) { Repositories::ResourcesRules()->Put(all); }).AsUnit();
}
Observable<Unit> UserResourcesServices::SyncResourcesConfigurations() const {
    return _backend.GetResourcesConfigurations()
        .Do([](const std::vector<UserResourceConfiguration>& all) { Repositories::UserResourcesConfiguration()->Put(all); })
        .AsUnit();
}

}  // namespace Vandrel::Economy::Platform
