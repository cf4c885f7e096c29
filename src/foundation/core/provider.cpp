#include "foundation/provider.h"

namespace Vandrel {

std::shared_ptr<void> ProviderInstance::Find(const std::string& key, TypeKey type) const {
    const auto found = _instances.find(key);
    if (found == _instances.end() || !found->second.object) return nullptr;
    if (!(found->second.type == type))
        throw TypeMismatchError("what is stored under '" + key + "' is a " + found->second.type.FullName() + ", not a " + type.FullName());
    return found->second.object;
}

void ProviderInstance::Put(const std::string& key, TypeKey type, std::shared_ptr<void> object) {
    _instances.insert_or_assign(key, Entry{type, std::move(object)});
}

// Never destroyed: what it keeps may be used until the very end.
ProviderInstance& Provider::Instance() {
    static ProviderInstance& instance = *new ProviderInstance;
    return instance;
}

}  // namespace Vandrel
