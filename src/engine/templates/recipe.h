#pragma once

#include "engine/scene.h"
#include "templates/lines.h"

namespace Vandrel {

struct ComponentClass {
    std::string name;
    std::type_index type;
    Component* (*make)();
    std::source_location where;  // it was registered
};
struct AssetClass {
    std::string name;
    std::type_index type;
    std::shared_ptr<Asset> (*make)();
};
const ComponentClass* FindComponentClass(const std::string& name);
std::vector<const ComponentClass*> AllComponentClasses();
const AssetClass* FindAssetClass(const std::string& name);

struct FileFault {
    std::string file;
    int line;
    std::string message;
    std::string ToText() const { return file + ":" + std::to_string(line) + ": " + message; }
};
using FaultList = std::vector<FileFault>;
void LogFaults(const FaultList& faults);
void ForgetFaults();

// How an object lies in its parent, as written: what isn't given keeps what was there before.
struct Placement {
    std::optional<Vec2> at, position, size, pivot, scale;
    std::optional<Vec2> stretchX, stretchY;  // margins at the lower and the upper end
    std::optional<std::array<Vec2, 2>> anchors, offsets;
    std::optional<float> rotation;
    std::optional<bool> active, near;

    // Takes one placement word with its arguments from words[i] on; false if it is none.
    bool Read(const std::vector<FileWord>& words, std::size_t& i);
    void Override(const Placement& later);
    void ApplyTo(SceneObject& object) const;
};

struct FieldRecipe {
    std::string name;
    std::vector<std::string> words;
    std::shared_ptr<const std::string> file;
    int line;
    // Names are looked up from this object outwards, no further than the top object of the template they're written in.
    // Both are nodes of the template that the component was written in: see NodeRecipe::shift.
    int from, top;
    mutable int slot = 0;  // where the class declares it: found at the first use
};
struct ComponentRecipe {
    const ComponentClass* made;
    std::vector<FieldRecipe> fields;
    std::shared_ptr<const std::string> file;
    int line;
};
struct NodeRecipe {
    std::string name;
    std::vector<std::string> innerNames;  // of a used template's top object: how that template calls it
    int parent;
    int end;   // one past the last node below this one
    int home;  // the top object of the template that gave the name
    Placement placement;
    std::shared_ptr<std::vector<ComponentRecipe>> components;  // null: none; shared by all templates that use this one
    int shift = 0;                                             // from the nodes that its fields speak of to those of this recipe
};

// A template with all that it uses, ready to be built. Nodes are in depth-first order.
struct Recipe {
    std::vector<NodeRecipe> nodes;
    FaultList faults;

    // The node of that name or path that is nearest to `from`; -1 if there is none.
    int Find(const std::string& path, int from, int top) const;
    int Below(int node, std::string_view path) const;
};

// Read once and kept. Throws when there is no such template, or nothing in it.
std::shared_ptr<const Recipe> RecipeOf(const std::string& path);
void ForgetRecipes();

// Makes the objects of a node and all below it with their fields bound, not yet part of the scene.
SceneObject* BuildObjects(const std::shared_ptr<const Recipe>& recipe, int node, SceneObject* original, FaultList& faults);

// Sets the fields of a component or an asset; tells what is unknown, wrong or missing.
void BindFields(Described& described, const std::string& className, const std::vector<FieldRecipe>& fields, const FieldSource& source,
                const FileFault& place, FaultList& faults);

std::shared_ptr<Asset> LoadAssetFile(const std::string& path);  // shared by all who ask
std::shared_ptr<Asset> ReadAssetFile(const std::string& path, FaultList& faults);
void ForgetAssets();

// For fields that name something outside the template.
void SetSpriteLookup(std::function<bool(const std::string&)> has);
void SetClipLookup(std::function<bool(const std::string&)> has);

}  // namespace Vandrel
