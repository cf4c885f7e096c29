#pragma once

#include "engine/object.h"

namespace Vandrel {

// The order of a frame. Functions of one step run in the order in which they were registered.
enum class FrameStep { Input, Queue, Streams, Updates, Animators, LateUpdates, Layout, Drawing, End };

// What the other parts of the engine may know of the scene beyond its public operations: plain pointers, which hold
// until the end of the frame, and lists that stay up to date by themselves. Main thread only.
class SceneInternals {
public:
    struct ClassTraits;
    using ObjectInside = SceneObject::Inside;  // defined in scene/inside.h, for the scene's own sources
    using ComponentInside = Component::Inside;
    static ObjectInside& In(const SceneObject& object) { return *object._inside; }
    static ComponentInside& In(const Component& component) { return *component._inside; }
    static std::vector<FieldSlot>& Slots(Described& described) { return described._slots; }

    // The tree. Don't call out to components while you walk one of these lists: they may change.
    static SceneObject* ObjectOf(const Component& component);
    static SceneObject* Parent(const SceneObject& object);  // null at the scene's root
    static const std::vector<SceneObject*>& Children(const SceneObject& object);
    static const std::vector<Component*>& Components(const SceneObject& object);
    static bool IsWithin(const SceneObject& object, const SceneObject& top);  // top itself, or below it
    static std::string PathOf(const SceneObject& object);                     // for messages: "Screens/Home/Play"

    template <class T>
    static T* First(const SceneObject& object) {  // null if the object has none
        for (Component* c : Components(object))
            if (T* as = dynamic_cast<T*>(c)) return as;
        return nullptr;
    }
    template <class T>
    static T* FirstLive(const SceneObject& object) {  // of those that are active and enabled
        for (Component* c : Components(object))
            if (T* as = dynamic_cast<T*>(c); as && c->ActiveAndEnabled()) return as;
        return nullptr;
    }

    // All components of a class (or of those that derive from it) that are active and enabled now, in the order of
    // their enabling. A copy, so that f may do what it likes; it isn't called for those that went off meanwhile.
    template <class T, class F>
    static void EachLive(F&& f) {
        const LiveList& list = LiveOf<T>();
        if (list.items.empty()) return;
        const std::vector<LiveItem> items = list.items;
        for (const LiveItem& item : items)
            if (IsLive(*item.component)) f(*static_cast<T*>(item.as));
    }

    // Places. Stage units with 0,0 in the middle of the stage; the own space of an object has 0,0 at its pivot.
    static const Matrix& ToStage(const SceneObject& object);
    static Area Rectangle(const SceneObject& object);  // in its own space
    static Vec2 StageSize();                           // at least 1152 x 2048
    static void SetStageSize(Vec2 size);
    static constexpr float WorldPerUnit = 10.0f / 2048.0f;
    // Where its parent is broader than a screen held upright ever is, it is placed as if the parent were no broader than
    // that: what lies in a corner stays within reach of the middle.
    static void KeepNear(SceneObject& object, bool on);
    static constexpr float Broadest = 1536;

    // What animators lay over an object's own placement when it is drawn or hit. Whoever reads or sets the placement
    // doesn't see it, so that layout, code and animation never fight. Alpha fades the object and all below it.
    struct Overlay {
        Vec2 position, scale{1, 1};
        float rotation = 0, alpha = 1;
        bool operator==(const Overlay&) const = default;
    };
    static const Overlay& OverlayOf(const SceneObject& object);
    static void SetOverlay(SceneObject& object, const Overlay& overlay);

    // A canvas says here in which order its object is drawn (nested: added to the order around it); none: like any
    // other. Only what lies below an object with an order is drawn.
    static void SetDrawOrder(SceneObject& object, std::optional<int> order);
    // The active objects in drawing order. What is drawn apart from its parent because of an order of its own starts
    // a new layer: `layer` is told first, then `enter` (false: not below this one) and `leave` for each object.
    struct DrawingWalk {
        std::function<void(SceneObject& top)> layer;
        std::function<bool(SceneObject&)> enter;
        std::function<void(SceneObject&)> leave;
    };
    static void Walk(const DrawingWalk& walk);
    static std::vector<SceneObject*> InDrawingOrder();

    // Layout. The scene marks objects whose size, children, or children's activity changed; texts and pictures mark
    // themselves when they want another size. Marks made while something is being arranged don't count.
    static void MarkLayout(SceneObject& object);
    static std::vector<Ref<SceneObject>> TakeLayoutMarks();  // for whoever arranges in the Layout step
    static void Arranging(const std::function<void()>& work);
    // Behind RebuildLayout(): measures and arranges this object and all below.
    static void SetArranger(std::function<void(SceneObject&)> arrange);

    // Frames.
    static void OnFrame(FrameStep step, std::function<void()> run);
    static void RunStep(FrameStep step);
    // All steps once; the main queue, timers and per-frame streams run as the loop does them. A handler may run frames
    // itself: the memory of what was destroyed goes at the end of the outermost.
    static void RunFrame(const std::function<void()>& loop = nullptr, const std::function<void()>& draw = nullptr);
    static void FreeDestroyed();
    static void DestroyEverything();  // for tests and the end of the program

    // Runs a callback; what it throws is logged with the object's path, and false comes back.
    static bool Guarded(const SceneObject* object, const char* what, const std::function<void()>& run);

    // An operation that a component of this object offers to animation events; false if there is none of that name.
    static bool RunOperation(SceneObject& object, const std::string& name, const std::string& text);
    static void TellPaused(bool paused);

    // For the scene's own sources.
    struct LiveItem {
        Component* component;
        void* as;
    };
    struct LiveList {
        void* (*cast)(Component&);
        std::vector<LiveItem> items;
    };
    static SceneObject* NewObject(std::string name);
    static void DeleteObject(SceneObject* object);
    static void DeleteComponent(Component* component);
    static Component* Attach(SceneObject& object, Component* component);     // owned by the object, not yet created
    static void Enter(SceneObject& object, const Ref<SceneObject>& parent);  // what was built apart joins the scene
    static void Settle(SceneObject& top);                                    // brings all below in line with what is active now
    static void Settle(Component& component);
    static void TellDestroyed(Component& component);
    static void TellDestroyed(SceneObject& top);
    static void Discard(Component& component);  // disabled, destroyed, taken from its object
    static void Bury(SceneObject& object);      // tells all below, ends their subscriptions and handles; the memory goes at the frame's end
    static void MarkStale(SceneObject& object);
    static void Arrange(SceneObject& object);
    static void TellRects();
    static void TellStarts();
    static void TellUpdates(bool late);
    static Vec2 WholeScale(const SceneObject& object);

private:
    template <class T>
    static const LiveList& LiveOf() {
        static const LiveList& list = Watch([](Component& c) -> void* { return dynamic_cast<T*>(&c); });
        return list;
    }
    static LiveList& Watch(void* (*cast)(Component&));
    static bool IsLive(const Component& component);
};

// Called once, before the first template is read: src/engine/engine_classes.cpp.
void RegisterEngineClasses();

}  // namespace Vandrel
