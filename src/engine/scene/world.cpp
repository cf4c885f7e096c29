/*
 * Holds the one World and drives its frames, drawing order, layout marks and the freeing of what
 * was destroyed. RunFrame takes the steps in order, and in each the components are told first and
 * the registered functions run after them. Callbacks go through Guarded, which turns an exception
 * into a log line so that the rest of the frame goes on. Destroyed objects and components wait in
 * lists until the outermost frame has ended.
 */
#include "engine/log.h"
#include "engine/scene.h"
#include "scene/inside.h"

namespace Vandrel {

using Internals = SceneInternals;

World& World::The() {
    static World& world = *[] {
        auto* made = new World;
        made->stage = Internals::NewObject("");
        auto& in = Internals::In(*made->stage);
        // Set by hand, since RefreshActive would give false for an object without a parent. All
        // others get their active state from here.
        in.active = true;
        in.sizeDelta = {1152, 2048};
        return made;
    }();
    return world;
}

SceneObject* Internals::NewObject(std::string name) {
    auto* object = new SceneObject;
    In(*object).name = std::move(name);
    return object;
}

SceneObject* Internals::ObjectOf(const Component& component) { return In(component).object; }
SceneObject* Internals::Parent(const SceneObject& object) {
    SceneObject* parent = In(object).parent;
    // Hides the stage: a root seems to have no parent, and walks such as PathOf and IsWithin end
    // below it.
    return parent == World::The().stage ? nullptr : parent;
}
const std::vector<SceneObject*>& Internals::Children(const SceneObject& object) { return In(object).children; }
const std::vector<Component*>& Internals::Components(const SceneObject& object) { return In(object).components; }

bool Internals::IsWithin(const SceneObject& object, const SceneObject& top) {
    for (const SceneObject* o = &object; o; o = Parent(*o))
        if (o == &top) return true;
    return false;
}

std::string Internals::PathOf(const SceneObject& object) {
    std::string path = In(object).name;
    for (SceneObject* up = Parent(object); up; up = Parent(*up)) path = In(*up).name + "/" + path;
    return path;
}

std::vector<Ref<SceneObject>> SceneRoots() { return World::The().stage->Children(); }

void Internals::SetDrawOrder(SceneObject& object, std::optional<int> order) {
    // Taken out first, so that an object with a new order isn't listed twice. An order of 0 is
    // still an order; only an empty one takes the object off the list.
    std::erase(World::The().ordered, &object);
    In(object).drawOrder = order;
    if (order) World::The().ordered.push_back(&object);
}

namespace {

// What Walk sorts by, for one part of the tree that is drawn on its own.
struct Layer {
    int order;
    std::vector<int> place;  // sibling indexes from the root down
    SceneObject* top;
};

// An object with an order of 0 inside another canvas is drawn in its place.
bool StartsLayer(const SceneObject& object) {
    const auto& in = Internals::In(object);
    if (!in.drawOrder) return false;
    if (*in.drawOrder != 0) return true;
    for (const SceneObject* up = in.parent; up; up = Internals::In(*up).parent)
        if (Internals::In(*up).drawOrder) return false;
    return true;
}

void Visit(SceneObject& object, bool top, const Internals::DrawingWalk& walk) {
    const auto& in = Internals::In(object);
    // A layer inside this one is left out here, because Walk visits it separately; top keeps the
    // layer's own first object from being left out as well.
    if (!in.active || (!top && in.drawOrder && StartsLayer(object))) return;
    // Refusing an object skips everything below it and its leave call too.
    if (walk.enter && !walk.enter(object)) return;
    for (SceneObject* child : in.children) Visit(*child, false, walk);
    if (walk.leave) walk.leave(object);
}

}  // namespace

void Internals::Walk(const DrawingWalk& walk) {
    std::vector<Layer> layers;
    for (SceneObject* top : World::The().ordered) {
        if (!In(*top).active || !StartsLayer(*top)) continue;
        Layer layer{0, {}, top};
        for (const SceneObject* o = top; In(*o).parent; o = In(*o).parent) {
            // Orders add up along the way to the root: a canvas of 2 inside one of 5 is sorted as
            // 7.
            layer.order += In(*o).drawOrder.value_or(0);
            layer.place.insert(layer.place.begin(), o->SiblingIndex());
        }
        layers.push_back(std::move(layer));
    }
    // Layers of equal order follow the tree. Places compare index by index, so {0, 2} comes before
    // {1}, and a parent at {0} before its descendant at {0, 2}.
    std::sort(layers.begin(), layers.end(), [](const Layer& a, const Layer& b) { return std::tie(a.order, a.place) < std::tie(b.order, b.place); });
    for (const Layer& layer : layers) {
        if (walk.layer) walk.layer(*layer.top);
        Visit(*layer.top, true, walk);
    }
}

std::vector<SceneObject*> Internals::InDrawingOrder() {
    std::vector<SceneObject*> all;
    Walk({nullptr,
          [&](SceneObject& o) {
              all.push_back(&o);
              return true;
          },
          nullptr});
    return all;
}

void Internals::MarkLayout(SceneObject& object) {
    World& world = World::The();
    auto& in = In(object);
    // Marks made while arranging are dropped, or the arranger's own changes of size would ask for
    // another round. The flag keeps an object from being listed twice.
    if (world.arranging || in.layoutMarked || &object == world.stage) return;
    in.layoutMarked = true;
    world.layoutMarks.emplace_back(&object);
}

std::vector<Ref<SceneObject>> Internals::TakeLayoutMarks() {
    // The list is swapped out and the flags cleared, so changes from now on are marked anew.
    // Destroyed objects must go before the loop below follows the handles.
    std::vector<Ref<SceneObject>> marks = std::exchange(World::The().layoutMarks, {});
    std::erase_if(marks, [](const Ref<SceneObject>& o) { return !o; });
    for (const Ref<SceneObject>& o : marks) In(*o).layoutMarked = false;
    return marks;
}

void Internals::Arranging(const std::function<void()>& work) {
    // The former value is put back, not false, so that an inner call doesn't end the outer one's
    // arranging.
    const bool before = std::exchange(World::The().arranging, true);
    try {
        work();
    } catch (...) {
        World::The().arranging = before;
        throw;
    }
    World::The().arranging = before;
}

void Internals::SetArranger(std::function<void(SceneObject&)> arrange) { World::The().arrange = std::move(arrange); }

void Internals::Arrange(SceneObject& object) {
    if (World::The().arrange) Arranging([&] { World::The().arrange(object); });
    // Comes after Arranging, when marks count again, so what the components change in answer is
    // noted.
    TellRects();
}

bool Internals::Guarded(const SceneObject* object, const char* what, const std::function<void()>& run) {
    // Worked out before the call, which may rename, move or destroy the object.
    const std::string where = object ? PathOf(*object) + ": " : "";
    try {
        run();
        return true;
    } catch (const std::exception& e) {
        Log(Severity::Error, where + what + ": " + e.what());
    } catch (...) {
        Log(Severity::Error, where + what + " failed");
    }
    return false;
}

void Internals::OnFrame(FrameStep step, std::function<void()> run) { World::The().steps[std::size_t(step)].push_back(std::move(run)); }

void Internals::RunStep(FrameStep step) {
    TellStarts();
    if (step == FrameStep::Updates) TellUpdates(false);
    if (step == FrameStep::LateUpdates) TellUpdates(true);
    const auto run = [&] {
        const auto& all = World::The().steps[std::size_t(step)];
        // A step may add another to the same list, which can move its elements. So the size is
        // read anew each time, and a copy is run that stays valid throughout; a step added this
        // way still runs in this round.
        for (std::size_t i = 0; i < all.size(); ++i) Guarded(nullptr, "frame step", std::function<void()>(all[i]));
    };
    run();
    if (step == FrameStep::Layout) {
        TellRects();
        // What those told changed is arranged before it is drawn; who never comes to rest waits for the next frame.
        for (int again = 0; again < 3 && !World::The().layoutMarks.empty(); ++again) {
            run();
            TellRects();
        }
    }
}

void Internals::RunFrame(const std::function<void()>& loop, const std::function<void()>& draw) {
    int& running = World::The().framesRunning;
    ++running;
    for (int step = 0; step <= int(FrameStep::End); ++step) {
        RunStep(FrameStep(step));
        // The main loop comes after the functions of its step, and so does drawing further down.
        if (FrameStep(step) == FrameStep::Queue && loop) Guarded(nullptr, "main loop", loop);
        if (FrameStep(step) == FrameStep::Drawing && draw) Guarded(nullptr, "drawing", draw);
    }
    // A frame can run inside another. Only the outermost frees, because the outer ones may still
    // be using what was destroyed.
    if (--running == 0) FreeDestroyed();
}

// Deletes from the bottom up, each object after its components and children. A child destroyed on
// its own was already taken out of the list by Detach, so it isn't deleted twice. The drawing list
// holds plain pointers and has to forget the object too.
void Internals::DeleteObject(SceneObject* object) {
    for (Component* c : In(*object).components) DeleteComponent(c);
    for (SceneObject* child : In(*object).children) DeleteObject(child);
    std::erase(World::The().ordered, object);
    delete object;
}

void Internals::DeleteComponent(Component* component) {
    In(*component).companions.clear();  // a presenter may look back at its view
    delete component;
}

void Internals::FreeDestroyed() {
    World& world = World::The();
    while (!world.deadObjects.empty() || !world.deadComponents.empty()) {  // destructors may destroy more
        // Both lists are taken away before anything is deleted, so what destructors add goes into
        // fresh ones for the next round. Components go first, while their objects still exist.
        const std::vector<Component*> components = std::exchange(world.deadComponents, {});
        const std::vector<SceneObject*> objects = std::exchange(world.deadObjects, {});
        for (Component* c : components) DeleteComponent(c);
        for (SceneObject* o : objects) DeleteObject(o);
    }
}

void Internals::DestroyEverything() {
    World::The().stage->DestroyChildren();
    // Frees at once, whatever framesRunning says, so this belongs between frames.
    FreeDestroyed();
}

}  // namespace Vandrel
