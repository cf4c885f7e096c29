/*
 * Maps names to component and asset classes, one table per kind, and attaches presenters to the
 * traits of a type. Add and AddAsset fill the tables through Register; the Find functions first
 * have the engine's own classes registered, then look the name up. An unknown name gives nullptr.
 */
#include "scene/inside.h"
#include "templates/recipe.h"

namespace Vandrel {

namespace {

template <class C>
std::map<std::string, C, std::less<>>& Registered() {
    // Made on first use, so it exists however early a registration comes, and not destroyed, so
    // pointers to its entries last.
    static auto& all = *new std::map<std::string, C, std::less<>>;
    return all;
}

template <class C>
void Register(C made) {
    const auto [at, isNew] = Registered<C>().try_emplace(made.name, made);
    // Registering the same name and type again is accepted and keeps the first entry.
    if (!isNew && at->second.type != made.type)
        throw std::logic_error("two classes are registered as '" + made.name + "': " + at->second.type.name() + " and " + made.type.name());
}

template <class C>
const C* Find(const std::string& name) {
    // Runs once for each kind C, before its first lookup.
    static const bool engineToo = (RegisterEngineClasses(), true);
    (void)engineToo;
    const auto found = Registered<C>().find(name);
    return found == Registered<C>().end() ? nullptr : &found->second;
}

}  // namespace

void Classes::Add(const char* name, const std::type_info& type, Vandrel::Component* (*make)(), const std::source_location& where) {
    Register(ComponentClass{name, type, make, where});
}
void Classes::AddAsset(const char* name, const std::type_info& type, std::shared_ptr<Asset> (*make)()) { Register(AssetClass{name, type, make}); }
void Classes::AddPresenter(const std::type_info& type, std::function<std::shared_ptr<void>(Vandrel::Component&)> make) {
    SceneInternals::ClassTraits::Of(type).presenter = std::move(make);
}

const ComponentClass* FindComponentClass(const std::string& name) { return Find<ComponentClass>(name); }
const AssetClass* FindAssetClass(const std::string& name) { return Find<AssetClass>(name); }

std::vector<const ComponentClass*> AllComponentClasses() {
    std::vector<const ComponentClass*> all;
    for (const auto& [name, made] : Registered<ComponentClass>()) all.push_back(&made);
    return all;
}

}  // namespace Vandrel
