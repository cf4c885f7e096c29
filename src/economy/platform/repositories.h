#pragma once

#include "platform/model.h"

namespace Vandrel::Economy::Platform {

// What was last read or changed, by name in any letter case. Main thread only, as all of the package.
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
    std::shared_ptr<InMemoryUserResources> UserResources = std::make_shared<InMemoryUserResources>();
    std::shared_ptr<InMemoryUserResourcesRules> ResourcesRules = std::make_shared<InMemoryUserResourcesRules>();
    std::shared_ptr<InMemoryUserResourcesConfiguration> UserResourcesConfiguration = std::make_shared<InMemoryUserResourcesConfiguration>();
};

std::string LowerCase(std::string text);  // of names and actions, which are plain letters

}  // namespace Vandrel::Economy::Platform
