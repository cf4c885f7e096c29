#include "platform/repositories.h"

namespace Vandrel::Economy::Platform {

std::string LowerCase(std::string text) {
    for (char& letter : text)
        if (letter >= 'A' && letter <= 'Z') letter += 'a' - 'A';
    return text;
}

void InMemoryUserResources::Add(const UserResource& userResource) {
    const std::string name = LowerCase(userResource.Name);
    _resources[name] = {name, userResource.Amount, userResource.RemainingTime};
}
void InMemoryUserResources::Add(const std::vector<UserResource>& resources) {
    for (const UserResource& resource : resources) Add(resource);
}
UserResource InMemoryUserResources::Get(const std::string& resourceId) const {
    const auto found = _resources.find(LowerCase(resourceId));
    if (found == _resources.end()) throw UserResourceNotFoundException(resourceId);
    return found->second;
}
std::vector<UserResource> InMemoryUserResources::Get() const {
    std::vector<UserResource> all;
    for (const auto& [name, resource] : _resources) all.push_back(resource);
    return all;
}

void InMemoryUserResourcesRules::Put(const std::vector<UserResourceRule>& resourceRules) {
    std::map<std::string, UserResourceRule> rules;
    for (const UserResourceRule& rule : resourceRules)
        if (!rules.emplace(LowerCase(rule.Id), rule).second) throw UserResourceRuleAlreadyExistsException(rule.Id);
    _rules = std::move(rules);
}
UserResourceRule InMemoryUserResourcesRules::Get(const std::string& ruleId) const {
    const auto found = _rules.find(LowerCase(ruleId));
    if (found == _rules.end()) throw UserResourceRuleNotFoundException(ruleId);
    return found->second;
}

void InMemoryUserResourcesConfiguration::Put(const std::vector<UserResourceConfiguration>& resourceConfiguration) {
    std::map<std::string, UserResourceConfiguration> configurations;
    for (const UserResourceConfiguration& one : resourceConfiguration)
        if (!configurations.emplace(one.Name, one).second) throw std::invalid_argument("two configurations of the resource " + one.Name);
    _configurations = std::move(configurations);
}
UserResourceConfiguration InMemoryUserResourcesConfiguration::Get(const std::string& resourceId) const {
    const auto found = _configurations.find(resourceId);
    if (found == _configurations.end()) throw ResourceConfigurationNotFound(resourceId);
    return found->second;
}

}  // namespace Vandrel::Economy::Platform
