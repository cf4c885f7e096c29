#include "spare/platform_repositories.h"

#include "foundation/numbers.h"
#include "foundation/provider.h"

namespace Vandrel::Economy::Platform {

void InMemoryUserResources::Add(const UserResource& userResource) {
    const std::string name = Lowered(userResource.Name);
    _resources[name] = {name, userResource.Amount, userResource.RemainingTime};
}
void InMemoryUserResources::Add(const std::vector<UserResource>& resources) {
    for (const UserResource& resource : resources) Add(resource);
}
UserResource InMemoryUserResources::Get(const std::string& resourceId) const {
    const auto found = _resources.find(Lowered(resourceId));
    if (found == _resources.end()) throw UserResourceNotFoundException(resourceId);
    return found->second;
}
std::vector<UserResource> InMemoryUserResources::Get() const {
    std::vector<UserResource> all;
    for (const auto& [name, resource] : _resources) all.push_back(resource);
    return all;
}

void InMemoryUserResourcesRules::Put(const std::vector<UserResourceRule>& resourceRules) {
    _rules.clear();
    for (const UserResourceRule& rule : resourceRules)
        if (!_rules.emplace(Lowered(rule.Id), rule).second) throw UserResourceRuleAlreadyExistsException(rule.Id);
}
UserResourceRule InMemoryUserResourcesRules::Get(const std::string& ruleId) const {
    const auto found = _rules.find(Lowered(ruleId));
    if (found == _rules.end()) throw UserResourceRuleNotFoundException(ruleId);
    return found->second;
}

void InMemoryUserResourcesConfiguration::Put(const std::vector<UserResourceConfiguration>& resourceConfiguration) {
    _configurations.clear();
    for (const UserResourceConfiguration& one : resourceConfiguration)
        if (!_configurations.emplace(one.Name, one).second) throw ResourceConfigurationAlreadyExists("two configurations of the resource " + one.Name);
}
UserResourceConfiguration InMemoryUserResourcesConfiguration::Get(const std::string& resourceId) const {
    const auto found = _configurations.find(resourceId);
    if (found == _configurations.end()) throw ResourceConfigurationNotFound(resourceId);
    return found->second;
}

std::shared_ptr<InMemoryUserResources> Repositories::UserResources() {
    return Provider::GetOrInstanciate<InMemoryUserResources>([] { return std::make_shared<InMemoryUserResources>(); });
}
std::shared_ptr<InMemoryUserResourcesRules> Repositories::ResourcesRules() {
    return Provider::GetOrInstanciate<InMemoryUserResourcesRules>([] { return std::make_shared<InMemoryUserResourcesRules>(); });
}
std::shared_ptr<InMemoryUserResourcesConfiguration> Repositories::UserResourcesConfiguration() {
    return Provider::GetOrInstanciate<InMemoryUserResourcesConfiguration>([] { return std::make_shared<InMemoryUserResourcesConfiguration>(); });
}

}  // namespace Vandrel::Economy::Platform
