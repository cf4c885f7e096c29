#include "foundation/dependency_manager.h"

#include "engine/log.h"

namespace Vandrel {
namespace {

struct Instance {
    std::shared_ptr<void> kept;
    std::weak_ptr<void> used;  // one that somebody else keeps

    std::shared_ptr<void> Get() const { return kept ? kept : used.lock(); }
};

// Never destroyed: objects may be resolved until the very end.
std::unordered_map<const void*, Instance>& Instances() {
    static auto& instances = *new std::unordered_map<const void*, Instance>;
    return instances;
}

std::vector<TypeKey>& Underway() {
    static auto& types = *new std::vector<TypeKey>;
    return types;
}

std::string Chain() {
    std::string text;
    const std::vector<TypeKey>& types = Underway();
    for (auto type = types.rbegin(); type != types.rend(); ++type) text += ", needed by " + type->SimpleName();
    return text;
}

}  // namespace

std::unordered_map<const void*, DependencyManager::Mapping>& DependencyManager::Mappings() {
    static auto& mappings = *new std::unordered_map<const void*, Mapping>;
    return mappings;
}

DependencyManager::Building::Building(TypeKey type) {
    const std::vector<TypeKey>& types = Underway();
    if (std::find(types.begin(), types.end(), type) != types.end())
        throw ContractAssertionException("The type " + type.SimpleName() + " needs itself" + Chain());
    Underway().push_back(type);
}

DependencyManager::Building::~Building() { Underway().pop_back(); }

void DependencyManager::Map(TypeKey abstraction, Mapping mapping) {
    const auto [found, added] = Mappings().try_emplace(abstraction.Id(), mapping);
    if (!added && found->second.make && !(found->second.implementation == mapping.implementation))
        Log(Severity::Warning, "The type " + abstraction.SimpleName() + " is already set: it stays " + found->second.implementation.SimpleName() +
                                   ", not " + mapping.implementation.SimpleName());
}

void DependencyManager::Put(TypeKey abstraction, Mapping mapping, std::shared_ptr<void> object) {
    // An abstraction that gets an empty object keeps the way to build one.
    const auto found = Mappings().find(abstraction.Id());
    if (object || found == Mappings().end()) Mappings().insert_or_assign(abstraction.Id(), mapping);
    const TypeKey type = object ? mapping.implementation : Mappings().at(abstraction.Id()).implementation;
    Instances()[type.Id()] = {std::move(object), {}};
}

void DependencyManager::Keep(TypeKey implementation, std::shared_ptr<void> object, bool onlyWhileUsed) {
    Instances()[implementation.Id()] = onlyWhileUsed ? Instance{nullptr, object} : Instance{object, {}};
}

std::shared_ptr<void> DependencyManager::Find(TypeKey abstraction) {
    const auto found = Mappings().find(abstraction.Id());
    if (found == Mappings().end()) throw ContractAssertionException("The type " + abstraction.SimpleName() + " is not set yet" + Chain());
    const Mapping mapping = found->second;  // a copy: building may register more
    if (const auto instance = Instances().find(mapping.implementation.Id()); instance != Instances().end())
        if (const std::shared_ptr<void> object = instance->second.Get()) return mapping.convert(object);
    if (!mapping.make) throw ContractAssertionException("The type " + abstraction.SimpleName() + " has lost its object" + Chain());
    const Building building(mapping.implementation);
    std::shared_ptr<void> made = mapping.make();
    Keep(mapping.implementation, made, false);
    return mapping.convert(made);
}

void DependencyManager::Clear() {
    Mappings().clear();
    Instances().clear();
}

}  // namespace Vandrel
