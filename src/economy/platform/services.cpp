#include "platform/services.h"

namespace Vandrel::Economy::Platform {

void ResourceSnapshotService::Put(const std::vector<UserResource>& userResources) {
    for (const UserResource& resource : userResources) _snapshots[LowerCase(resource.Name)] = {resource, _clock->Now()};
}

Maybe<UserResource> ResourceSnapshotService::Get(const UserResource& userResource) const {
    const auto found = _snapshots.find(LowerCase(userResource.Name));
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
    : _backend(std::move(backend)), _snapshots(std::move(clock), _repositories.UserResourcesConfiguration) {}

Observable<std::vector<UserResource>> UserResourcesServices::SyncUserResources(const std::string& userId) {
    return _backend.GetResources(userId)
        .Do([this](const std::vector<UserResource>& resources) {
            _snapshots.Put(resources);
            _repositories.UserResources->Add(resources);
            _synced.OnNext(resources);
        })
        .BoundTo(_life);
}

void UserResourcesServices::Apply(const std::string& action, const std::string& resource, std::int64_t amount) {
    const UserResource now = _repositories.UserResources->Get(resource);
    const std::string how = LowerCase(action);
    if (how == "increment") _repositories.UserResources->Add(now.Increment(amount));
    else if (how == "decrement") _repositories.UserResources->Add(now.Decrement(amount));
    else throw OperationActionNotFoundException(how);
}

Observable<Unit> UserResourcesServices::ModifyResources(const std::vector<UserResourceOperation>& operations, const std::string& userId,
                                                        const std::string& requestId) {
    if (operations.empty()) return Observable<Unit>::Return(Unit());
    return Observable<Unit>::Defer([=, this] {
               for (const UserResourceOperation& operation : operations)
                   Apply(operation.Action, operation.ResourceName(), operation.ResourceAmount());
               return _backend.UpdateResources(operations, userId, requestId);
           })
        .BoundTo(_life);
}

UserResource UserResourcesServices::GetTimedResource(const std::string& resourceId) const {
    const UserResource now = _repositories.UserResources->Get(resourceId);
    return _snapshots.Get(now).ValueOr(now);
}

void UserResourcesServices::ApplyResourceRule(const std::string& ruleId) {
    const UserResourceRule rule = _repositories.ResourcesRules->Get(ruleId);
    Apply(rule.Action, rule.Name, rule.Amount);
}
Observable<Unit> UserResourcesServices::SyncResourcesRules() {
    const auto rules = _repositories.ResourcesRules;
    return _backend.GetResourcesRules().Do([rules](const std::vector<UserResourceRule>& all) { rules->Put(all); }).AsUnit();
}
Observable<Unit> UserResourcesServices::SyncResourcesConfigurations() {
    const auto configurations = _repositories.UserResourcesConfiguration;
    return _backend.GetResourcesConfigurations()
        .Do([configurations](const std::vector<UserResourceConfiguration>& all) { configurations->Put(all); })
        .AsUnit();
}

}  // namespace Vandrel::Economy::Platform
