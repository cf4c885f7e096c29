#pragma once

#include "streams/maybe.h"
#include "streams/time.h"

// The platform's package for what players own, for hosts that keep a copy: that changes first, then the backend. The game
// itself has one balance, that of IUserResources.
namespace Vandrel::Economy::Platform {

struct UserResource {
    std::string Name;
    std::int64_t Amount = 0;
    Maybe<std::int64_t> RemainingTime;  // milliseconds until the next one comes by itself

    UserResource Increment(std::int64_t amount) const { return {Name, Amount + amount, RemainingTime}; }
    UserResource Decrement(std::int64_t amount) const { return {Name, std::max<std::int64_t>(Amount - amount, 0), RemainingTime}; }
    UserResource UpdateRemainingTime(Maybe<std::int64_t> remainingTime) const { return {Name, Amount, remainingTime}; }
    bool HasTime() const { return RemainingTime.HasValue(); }
    bool operator==(const UserResource&) const = default;
};

struct UserResourceOperation {
    Platform::UserResource UserResource;  // its amount is what to add or take
    std::string Action;                   // "increment" or "decrement", in any letter case
    const std::string& ResourceName() const { return UserResource.Name; }
    std::int64_t ResourceAmount() const { return UserResource.Amount; }
};

struct UserResourceConfiguration {
    std::string Name;
    int InitialAmount = 0, MinimumAmount = 0, MaximumAmount = 0;
    Maybe<std::int64_t> AutoIncrementalPeriod;  // milliseconds
    Maybe<std::int64_t> AutoIncrementalAmount, AutoIncrementalUpTo;
};

// A change that the game applies by its id.
struct UserResourceRule {
    std::string Id, Action, Name;
    int Amount = 0;
};

struct ResourceSnapshot {
    Platform::UserResource UserResource;
    DateTime LastSnapshotTime;
};

struct UserResourceNotFoundException : std::runtime_error {
    explicit UserResourceNotFoundException(const std::string& id) : std::runtime_error("Resource with id: " + id + " was not found") {}
};
struct ResourceConfigurationNotFound : std::runtime_error {
    explicit ResourceConfigurationNotFound(const std::string& id) : std::runtime_error("ResourceConfiguration +" + id + " was not found.") {}
};
struct UserResourceRuleAlreadyExistsException : std::runtime_error {
    explicit UserResourceRuleAlreadyExistsException(const std::string& id) : std::runtime_error("Rule: " + id + " already exists in repository") {}
};
struct UserResourceRuleNotFoundException : std::runtime_error {
    explicit UserResourceRuleNotFoundException(const std::string& id) : std::runtime_error("Rule: " + id + "was not found.") {}
};
struct OperationActionNotFoundException : std::runtime_error {
    explicit OperationActionNotFoundException(const std::string& action) : std::runtime_error("Action: " + action + " could not be handled") {}
};

// For hosts.
struct InvalidResourceAmountException : std::runtime_error {
    using std::runtime_error::runtime_error;
};
struct InvalidResourceIdException : std::runtime_error {
    using std::runtime_error::runtime_error;
};
struct ResourceConfigurationAlreadyExists : std::runtime_error {
    using std::runtime_error::runtime_error;
};

}  // namespace Vandrel::Economy::Platform
