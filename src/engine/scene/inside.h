#pragma once

#include "scene/internals.h"

namespace Vandrel {

struct Recipe;

struct SceneObject::Inside {
    std::string name;
    SceneObject* parent = nullptr;  // objects at the scene's root hang on the stage
    std::vector<SceneObject*> children;
    std::vector<Component*> components;
    bool activeSelf = true;
    bool active = false;  // itself and all above
    bool dying = false;   // its destruction has begun
    bool layoutMarked = false;
    std::optional<int> drawOrder;

    Vec2 anchorMin{0.5f, 0.5f}, anchorMax{0.5f, 0.5f}, pivot{0.5f, 0.5f};
    Vec2 anchored, sizeDelta{100, 100}, scale{1, 1};
    float rotation = 0;
    bool near = false;  // see SceneInternals::KeepNear
    SceneInternals::Overlay overlay;

    // Worked out when asked for. When one object is stale, so is all below it.
    bool stale = true;
    Vec2 size;
    Matrix toStage;

    std::shared_ptr<const Recipe> recipe;  // what it was made from, for copies
    int recipeNode = 0;
};

struct Component::Inside {
    SceneObject* object = nullptr;
    SceneInternals::ClassTraits* traits = nullptr;
    bool enabled = true;
    bool created = false;
    bool presented = false;
    bool live = false;
    bool started = false;
    bool destroyed = false;
    bool leaving = false;  // being removed from its object
    Vec2 toldSize;
    std::vector<std::shared_ptr<void>> companions;
    std::map<std::string, std::function<void(const std::string&)>> operations;
};

// What is known of a component's concrete class.
struct SceneInternals::ClassTraits {
    bool known = false;
    bool updates = false, lateUpdates = false, starts = false, feelsRect = false, feelsPause = false;  // overrides it
    std::vector<LiveList*> lists;
    std::size_t listsAsked = 0;
    std::function<std::shared_ptr<void>(Component&)> presenter;

    static ClassTraits& Of(std::type_index type);
};

// Everything there is.
struct World {
    SceneObject* stage;  // hidden parent of the roots
    std::vector<SceneObject*> deadObjects;
    std::vector<Component*> deadComponents;
    std::vector<SceneObject*> ordered;  // objects with a drawing order
    std::vector<Ref<SceneObject>> layoutMarks;
    std::function<void(SceneObject&)> arrange;
    bool arranging = false;
    int framesRunning = 0;
    std::vector<Component*> toStart, updating, lateUpdating, feelingRect;
    std::array<std::vector<std::function<void()>>, 9> steps;

    static World& The();
};

}  // namespace Vandrel
