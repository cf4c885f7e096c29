#include "engine/log.h"
#include "engine/resources.h"
#include "scene/inside.h"
#include "templates/recipe.h"

namespace Vandrel {

using Internals = SceneInternals;

namespace {

// Looks up what fields name, among the objects being built and, for copies, around the original.
class Names : public FieldSource {
public:
    Names(const Recipe& recipe, int first, const std::vector<SceneObject*>& objects, SceneObject* original)
        : _recipe(recipe), _first(first), _objects(objects), _original(original) {}

    void LookFrom(const FieldRecipe& field, int shift) const { _from = field.from + shift, _top = field.top + shift; }

    Ref<SceneObject> ObjectNamed(std::string_view path) const override {
        const int node = _recipe.Find(std::string(path), _from, _top);
        if (node < 0) throw std::runtime_error("this template has no object '" + std::string(path) + "'");
        if (node >= _first && node < _first + int(_objects.size())) return Ref<SceneObject>(_objects[node - _first]);
        return Around(node);
    }
    std::shared_ptr<Asset> AssetNamed(std::string_view path) const override { return LoadAssetFile(std::string(path)); }

private:
    Ref<SceneObject> Around(int node) const {
        for (SceneObject* up = _original; up; up = Internals::In(*up).parent) {
            const auto& in = Internals::In(*up);
            if (in.recipe.get() != &_recipe || node < in.recipeNode || node >= _recipe.nodes[in.recipeNode].end) continue;
            return Search(*up, node);
        }
        return {};
    }
    Ref<SceneObject> Search(SceneObject& object, int node) const {
        const auto& in = Internals::In(object);
        if (in.recipe.get() == &_recipe && in.recipeNode == node) return Ref<SceneObject>(&object);
        for (SceneObject* child : in.children)
            if (Ref<SceneObject> found = Search(*child, node)) return found;
        return {};
    }

    const Recipe& _recipe;
    int _first;
    const std::vector<SceneObject*>& _objects;
    SceneObject* _original;
    mutable int _from = 0, _top = 0;
};

template <class F>
void Bind(Described& described, const std::string& className, const std::vector<FieldRecipe>& fields, const FieldSource& source,
          const FileFault& place, FaultList& faults, F&& before) {
    std::vector<FieldSlot>& slots = Internals::Slots(described);
    std::vector<bool> set(slots.size());
    for (const FieldRecipe& field : fields) {
        std::size_t at = std::size_t(field.slot);
        if (at >= slots.size() || field.name != slots[at].name) {
            for (at = 0; at < slots.size() && field.name != slots[at].name;) ++at;
            if (at == slots.size()) {
                faults.push_back({*field.file, field.line, className + " has no field '" + field.name + "'"});
                continue;
            }
            field.slot = int(at);
        }
        before(field);
        set[at] = true;
        try {
            slots[at].set(field.words, source);
        } catch (const std::exception& e) {
            faults.push_back({*field.file, field.line, className + "." + field.name + ": " + e.what()});
        }
    }
    for (std::size_t i = 0; i < slots.size(); ++i)
        if (slots[i].required && !set[i]) faults.push_back({place.file, place.line, className + " needs the field '" + slots[i].name + "'"});
    slots = {};
}

Ref<SceneObject> Enter(SceneObject* made, const Ref<SceneObject>& parent) {
    Ref<SceneObject> object(made);
    try {
        Internals::Enter(*made, parent);
    } catch (...) {  // the parent is gone
        Internals::DeleteObject(made);
        throw;
    }
    return object;
}

}  // namespace

namespace {
std::string firstFault;
}

// Once each, however many copies are made.
void LogFaults(const FaultList& faults) {
    static auto& told = *new std::set<std::string>;
    for (const FileFault& fault : faults) {
        if (firstFault.empty()) firstFault = fault.ToText();
        if (told.insert(fault.ToText()).second) Log(Severity::Error, fault.ToText());
    }
}
void ForgetFaults() { firstFault.clear(); }
const std::string& Resources::Damage() { return firstFault; }

void BindFields(Described& described, const std::string& className, const std::vector<FieldRecipe>& fields, const FieldSource& source,
                const FileFault& place, FaultList& faults) {
    Bind(described, className, fields, source, place, faults, [](const FieldRecipe&) {});
}

SceneObject* BuildObjects(const std::shared_ptr<const Recipe>& recipe, int first, SceneObject* original, FaultList& faults) {
    const auto& nodes = recipe->nodes;
    const int end = nodes[first].end;
    std::vector<SceneObject*> objects;
    objects.reserve(std::size_t(end - first));
    struct Made {
        Component* component;
        const ComponentRecipe* from;
        int shift;
    };
    std::vector<Made> components;
    for (int i = first; i < end; ++i) {
        SceneObject* object = Internals::NewObject(nodes[i].name);
        objects.push_back(object);
        auto& in = Internals::In(*object);
        in.recipe = recipe;
        in.recipeNode = i;
        in.activeSelf = nodes[i].placement.active.value_or(true);
        if (i > first) {
            in.parent = objects[std::size_t(nodes[i].parent - first)];
            Internals::In(*in.parent).children.push_back(object);
        }
        Internals::Arranging([&] { nodes[i].placement.ApplyTo(*object); });
        if (!nodes[i].components) continue;
        for (const ComponentRecipe& component : *nodes[i].components)
            components.push_back({Internals::Attach(*object, component.made->make()), &component, nodes[i].shift});
    }
    const Names names(*recipe, first, objects, original);
    for (const auto& [component, from, shift] : components)
        Bind(*component, from->made->name, from->fields, names, {*from->file, from->line, ""}, faults,
             [&, shift = shift](const FieldRecipe& field) { names.LookFrom(field, shift); });
    return objects[0];
}

Ref<SceneObject> Instantiate(const std::string& path, const Ref<SceneObject>& parent) {
    const std::shared_ptr<const Recipe> recipe = RecipeOf(path);
    if (recipe->nodes.empty()) throw std::runtime_error("template '" + path + "' is empty");
    FaultList faults;
    SceneObject* made = BuildObjects(recipe, 0, nullptr, faults);
    LogFaults(faults);
    return Enter(made, parent);
}

Ref<SceneObject> Instantiate(const TemplateRef& from, const Ref<SceneObject>& parent) { return Instantiate(from.path, parent); }

Ref<SceneObject> Instantiate(const Ref<SceneObject>& original, const Ref<SceneObject>& parent) {
    const auto& from = Internals::In(*original);
    if (!from.recipe) throw std::runtime_error("'" + original->Name() + "' wasn't made from a template, so it can't be copied");
    FaultList faults;
    SceneObject* made = BuildObjects(from.recipe, from.recipeNode, &*original, faults);
    LogFaults(faults);
    // The copy lies as the original does now.
    auto& in = Internals::In(*made);
    in.activeSelf = from.activeSelf;
    in.anchorMin = from.anchorMin, in.anchorMax = from.anchorMax, in.pivot = from.pivot;
    in.anchored = from.anchored, in.sizeDelta = from.sizeDelta, in.scale = from.scale, in.rotation = from.rotation;
    return Enter(made, parent);
}

}  // namespace Vandrel
