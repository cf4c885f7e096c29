#pragma once

#include "spare/platform_model.h"

namespace Vandrel::Economy::Platform {

// What was last read or changed, by name in any letter case; names are kept in lower case.
class InMemoryUserResources {
public:
    void Add(const UserResource& userResource);
    void Add(const std::vector<UserResource>& resources);
    UserResource Get(const std::string& resourceId) const;  // throws UserResourceNotFoundException
    std::vector<UserResource> Get() const;

private:
    std::map<std::string, UserResource> _resources;
};

class InMemoryUserResourcesRules {
public:
    void Put(const std::vector<UserResourceRule>& resourceRules);  // in place of all others; throws on a repeated id
    UserResourceRule Get(const std::string& ruleId) const;

private:
    std::map<std::string, UserResourceRule> _rules;
};

class InMemoryUserResourcesConfiguration {
public:
    void Put(const std::vector<UserResourceConfiguration>& resourceConfiguration);  // in place of all others
    UserResourceConfiguration Get(const std::string& resourceId) const;             // exact

private:
    std::map<std::string, UserResourceConfiguration> _configurations;
};

// One of each for the whole program.
struct Repositories {
    static std::shared_ptr<InMemoryUserResources> UserResources();
    static std::shared_ptr<InMemoryUserResourcesRules> ResourcesRules();
    static std::shared_ptr<InMemoryUserResourcesConfiguration> UserResourcesConfiguration();
};

}  // namespace Vandrel::Economy::Platform
