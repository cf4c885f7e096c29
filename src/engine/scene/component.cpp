#include "engine/component.h"

#include <cxxabi.h>

#include "engine/log.h"
#include "engine/object.h"
#include "scene/inside.h"
#include "streams/lifetime.h"

namespace Vandrel {

using Internals = SceneInternals;

std::shared_ptr<LifetimeState> LifeOf(Pulse* pulse) {
    if (!pulse || !pulse->beating) return LifetimeState::Gone();
    if (!pulse->life) pulse->life = std::make_shared<LifetimeState>();
    return pulse->life;
}
void Forget(Pulse* pulse) { delete pulse; }

Component::Component() : _inside(std::make_unique<Inside>()) {}
Component::~Component() = default;

Ref<SceneObject> Component::Object() const { return Ref<SceneObject>(_inside->object); }
bool Component::Enabled() const { return _inside->enabled; }
bool Component::ActiveAndEnabled() const { return _inside->enabled && _inside->object && _inside->object->ActiveInScene(); }

void Component::SetEnabled(bool on) {
    if (_inside->enabled == on) return;
    _inside->enabled = on;
    if (_inside->presented) Internals::Settle(*this);  // else its object's creation isn't over, and sees to it
}

void Component::Keep(std::shared_ptr<void> companion) { _inside->companions.push_back(std::move(companion)); }

void Component::Operation(const char* name, std::function<void(const std::string&)> run) { _inside->operations[name] = std::move(run); }

namespace {

std::string ClassName(const Component& c) {
    int failed = 0;
    char* text = abi::__cxa_demangle(typeid(c).name(), nullptr, nullptr, &failed);
    std::string name = text ? text : typeid(c).name();
    std::free(text);
    return name;
}

bool Tell(Component& c, const char* what, void (Component::*call)()) {
    try {
        (c.*call)();
        return true;
    } catch (const std::exception& e) {
        Log(Severity::Error, Internals::PathOf(*Internals::ObjectOf(c)) + ": " + ClassName(c) + "::" + what + ": " + e.what());
    } catch (...) {
        Log(Severity::Error, Internals::PathOf(*Internals::ObjectOf(c)) + ": " + ClassName(c) + "::" + what + " failed");
    }
    return false;
}

// Whether a class overrides one of Component's virtual functions: GCC tells the address that a call would reach.
#pragma GCC diagnostic push
#pragma GCC diagnostic ignored "-Wpmf-conversions"
void Learn(Internals::ClassTraits& traits, Component& c) {
    using Call = void (*)(Component*);
    using PauseCall = void (*)(Component*, bool);
    const auto overrides = [&](void (Component::*call)(), Call base) { return (Call)(c.*call) != base; };
    traits.updates = overrides(&Component::OnUpdate, (Call)(&Component::OnUpdate));
    traits.lateUpdates = overrides(&Component::OnLateUpdate, (Call)(&Component::OnLateUpdate));
    traits.starts = overrides(&Component::OnStarted, (Call)(&Component::OnStarted));
    traits.feelsRect = overrides(&Component::OnRectChanged, (Call)(&Component::OnRectChanged));
    const auto pause = &Component::OnPaused;
    traits.feelsPause = (PauseCall)(c.*pause) != (PauseCall)(&Component::OnPaused);
    traits.known = true;
}
#pragma GCC diagnostic pop

std::vector<std::unique_ptr<Internals::LiveList>>& Lists() {
    static auto& lists = *new std::vector<std::unique_ptr<Internals::LiveList>>;
    return lists;
}

void Join(Component& c) {
    auto& in = Internals::In(c);
    auto& traits = *in.traits;
    World& world = World::The();
    for (; traits.listsAsked < Lists().size(); ++traits.listsAsked) {
        Internals::LiveList* list = Lists()[traits.listsAsked].get();
        if (list->cast(c)) traits.lists.push_back(list);
    }
    for (Internals::LiveList* list : traits.lists) list->items.push_back({&c, list->cast(c)});
    if (traits.starts && !in.started) world.toStart.push_back(&c);
    if (traits.updates) world.updating.push_back(&c);
    if (traits.lateUpdates) world.lateUpdating.push_back(&c);
    if (traits.feelsRect) {
        world.feelingRect.push_back(&c);
        in.toldSize = in.object->Size();
    }
}

void Leave(Component& c) {
    auto& in = Internals::In(c);
    World& world = World::The();
    for (Internals::LiveList* list : in.traits->lists)
        std::erase_if(list->items, [&](const Internals::LiveItem& item) { return item.component == &c; });
    if (in.traits->starts && !in.started) std::erase(world.toStart, &c);
    if (in.traits->updates) std::erase(world.updating, &c);
    if (in.traits->lateUpdates) std::erase(world.lateUpdating, &c);
    if (in.traits->feelsRect) std::erase(world.feelingRect, &c);
}

bool ShouldLive(const Component& c) {
    const auto& in = Internals::In(c);
    return in.enabled && !in.leaving && Internals::In(*in.object).active;
}

void Disable(Component& c) {
    auto& in = Internals::In(c);
    in.live = false;
    Leave(c);
    Tell(c, "OnDisabled", &Component::OnDisabled);
}

// Each of these calls may change anything, so each looks at how things are now. What is destroyed meanwhile keeps its
// memory until the end of the frame.
void SettleAll(const std::vector<Component*>& all) {
    for (Component* c : all)
        if (Internals::In(*c).live && !ShouldLive(*c)) Disable(*c);
    for (Component* c : all) {
        auto& in = Internals::In(*c);
        if (in.created || in.leaving || !Internals::In(*in.object).active) continue;
        in.created = true;
        Tell(*c, "OnCreated", &Component::OnCreated);
    }
    for (Component* c : all) {
        auto& in = Internals::In(*c);
        if (!in.created || in.presented || in.destroyed) continue;
        in.presented = true;
        if (!in.traits->presenter) continue;
        // Without what it needs it would fall over the first thing that it lacks.
        in.enabled &= Internals::Guarded(in.object, "its presenter", [&] {
            if (std::shared_ptr<void> presenter = in.traits->presenter(*c)) c->Keep(std::move(presenter));
        });
    }
    for (Component* c : all) {
        auto& in = Internals::In(*c);
        if (in.live || !in.presented || !ShouldLive(*c)) continue;
        in.live = true;
        Join(*c);
        Tell(*c, "OnEnabled", &Component::OnEnabled);
    }
}

void Collect(SceneObject& top, std::vector<Component*>& to) {
    const auto& in = Internals::In(top);
    to.insert(to.end(), in.components.begin(), in.components.end());
    for (SceneObject* child : in.children) Collect(*child, to);
}

bool IsDying(const SceneObject& object) {
    for (const SceneObject* o = &object; o; o = Internals::In(*o).parent)
        if (Internals::In(*o).dying) return true;
    return false;
}

// Nothing can be subscribed with it any more.
void EndSubscriptions(const Handled& item) {
    std::shared_ptr<LifetimeState>& life = item.PulseMark()->life;
    if (!life) life = LifetimeState::Gone();
    std::shared_ptr(life)->End();
}

// This object and all below, none of which can be moved away any more.
void Doom(SceneObject& object, std::vector<Handled*>& all) {
    auto& in = Internals::In(object);
    in.dying = true;
    all.insert(all.end(), in.components.begin(), in.components.end());
    all.push_back(&object);
    for (SceneObject* child : in.children) Doom(*child, all);
}

}  // namespace

Internals::ClassTraits& Internals::ClassTraits::Of(std::type_index type) {
    static auto& all = *new std::unordered_map<std::type_index, std::unique_ptr<ClassTraits>>;
    std::unique_ptr<ClassTraits>& traits = all[type];
    if (!traits) traits = std::make_unique<ClassTraits>();
    return *traits;
}

Component* Internals::Attach(SceneObject& object, Component* component) {
    auto& in = In(*component);
    in.object = &object;
    in.traits = &ClassTraits::Of(typeid(*component));
    if (!in.traits->known) Learn(*in.traits, *component);
    In(object).components.push_back(component);
    return component;
}

void Internals::Settle(SceneObject& top) {
    std::vector<Component*> all;
    Collect(top, all);
    SettleAll(all);
}
void Internals::Settle(Component& component) { SettleAll({&component}); }

void Internals::TellDestroyed(Component& c) {
    auto& in = In(c);
    if (!in.created || in.destroyed) return;
    in.destroyed = true;
    Tell(c, "OnDestroyed", &Component::OnDestroyed);
}

// Disabled first, everywhere, then destroyed. Meanwhile objects may be moved out, until something below them has been
// told; what is moved in goes too.
void Internals::TellDestroyed(SceneObject& top) {
    for (bool again = true; std::exchange(again, false);) {
        Settle(top);
        std::vector<Component*> all;
        Collect(top, all);
        for (Component* c : all) {
            if (!In(*c).created || In(*c).destroyed || !IsDying(*ObjectOf(*c))) continue;
            again = true;
            if (In(*c).live) continue;  // came in while it was being disabled
            for (SceneObject* o = ObjectOf(*c); !In(*o).dying; o = In(*o).parent) In(*o).dying = true;
            TellDestroyed(*c);
        }
    }
}

void Internals::Discard(Component& c) {
    auto& in = In(c);
    if (in.leaving || !c.PulseMark()->beating) return;
    in.leaving = true;
    if (in.live) Disable(c);
    TellDestroyed(c);
    EndSubscriptions(c);
    c.StopPulse();
    std::erase(In(*in.object).components, &c);
    World::The().deadComponents.push_back(&c);
}

void Internals::Bury(SceneObject& object) {
    std::vector<Handled*> all, before;
    do {  // again if what ran at those ends has brought more here
        before = std::exchange(all, {});
        TellDestroyed(object);
        Doom(object, all);
        if (all != before)
            for (const Handled* one : all) EndSubscriptions(*one);
    } while (all != before);
    for (Handled* one : all) one->StopPulse();
    World::The().deadObjects.push_back(&object);
}

Internals::LiveList& Internals::Watch(void* (*cast)(Component&)) {
    LiveList* list = Lists().emplace_back(std::make_unique<LiveList>(LiveList{cast, {}})).get();
    std::vector<Component*> all;
    Collect(*World::The().stage, all);
    for (Component* c : all) {
        auto& in = In(*c);
        if (!in.live) continue;
        // The traits of its class take the new list in when the next of the class joins; those alive join now.
        for (; in.traits->listsAsked < Lists().size(); ++in.traits->listsAsked) {
            LiveList* next = Lists()[in.traits->listsAsked].get();
            if (next->cast(*c)) in.traits->lists.push_back(next);
        }
        if (void* as = cast(*c)) list->items.push_back({c, as});
    }
    return *list;
}

bool Internals::IsLive(const Component& component) { return In(component).live; }

void Internals::TellRects() {
    const std::vector<Component*> all = World::The().feelingRect;
    for (Component* c : all) {
        auto& in = In(*c);
        if (!in.live) continue;
        const Vec2 size = in.object->Size();
        if (size == in.toldSize) continue;
        in.toldSize = size;
        Tell(*c, "OnRectChanged", &Component::OnRectChanged);
    }
}

void Internals::TellStarts() {
    World& world = World::The();
    while (!world.toStart.empty()) {
        const std::vector<Component*> all = std::exchange(world.toStart, {});
        for (Component* c : all) {
            auto& in = In(*c);
            if (!in.live || in.started) continue;
            in.started = true;
            Tell(*c, "OnStarted", &Component::OnStarted);
        }
    }
}

void Internals::TellUpdates(bool late) {
    const std::vector<Component*> all = late ? World::The().lateUpdating : World::The().updating;
    for (Component* c : all) {
        if (!In(*c).live) continue;
        if (late) Tell(*c, "OnLateUpdate", &Component::OnLateUpdate);
        else Tell(*c, "OnUpdate", &Component::OnUpdate);
    }
}

void Internals::TellPaused(bool paused) {
    std::vector<Component*> all;
    Collect(*World::The().stage, all);
    for (Component* c : all) {
        const auto& in = In(*c);
        if (in.live && in.traits->feelsPause) Guarded(in.object, "OnPaused", [&] { c->OnPaused(paused); });
    }
}

bool Internals::RunOperation(SceneObject& object, const std::string& name, const std::string& text) {
    for (Component* c : In(object).components) {
        const auto found = In(*c).operations.find(name);
        if (found == In(*c).operations.end()) continue;
        const auto run = found->second;
        Guarded(&object, name.c_str(), [&] { run(text); });
        return true;
    }
    return false;
}

Pulse* FindFieldComponent(const Ref<SceneObject>& object, const std::function<bool(Component&)>& fits) {
    for (Component* c : Internals::Components(*object))
        if (fits(*c)) return c->PulseMark();
    return nullptr;
}

}  // namespace Vandrel
