/*
 * Keeps the tree of scene objects: it creates, hangs in, reorders, finds and destroys them.
 * Top-level objects are children of the hidden stage, so the same code serves them and deeper
 * ones. An object's effective active flag follows from its own flag and its parent's. Changes put
 * the tree and the flags right first and call Settle afterwards, so components are told when both
 * already agree.
 */
#include "engine/object.h"

#include "scene/inside.h"

namespace Vandrel {

using Internals = SceneInternals;

namespace {

// An empty handle means the stage, so the object becomes a root. A handle to something destroyed
// must not be taken for that.
SceneObject* Target(const Ref<SceneObject>& parent) {
    if (!parent.Peek()) return World::The().stage;
    return &*parent;  // throws if it was destroyed
}

// Sets the flags only; Settle tells the components.
void RefreshActive(SceneObject& object) {
    auto& in = Internals::In(object);
    const bool active = in.activeSelf && !in.dying && in.parent && Internals::In(*in.parent).active;
    // The flags below depend only on this one and their own, so if it stays the same the walk can
    // end here. Turning off a child of an inactive parent stops at this line.
    if (active == in.active) return;
    in.active = active;
    for (SceneObject* child : in.children) RefreshActive(*child);
}

// Takes the object out of the parent's list but leaves its own parent pointer, which SetParent
// overwrites next.
void Detach(SceneObject& object) {
    auto& in = Internals::In(object);
    if (!in.parent) return;
    std::erase(Internals::In(*in.parent).children, &object);
    Internals::MarkLayout(*in.parent);
}

// The object is taken out first, so the index counts among the others: with A, B, C, placing A at
// 1 gives B, A, C. Indexes out of range go to the nearest end, which SetAsLastSibling relies on.
// The object must have a parent.
void Place(SceneObject& object, int index) {
    auto& siblings = Internals::In(*Internals::In(object).parent).children;
    std::erase(siblings, &object);
    siblings.insert(siblings.begin() + std::clamp<int>(index, 0, int(siblings.size())), &object);
    Internals::MarkLayout(*Internals::In(object).parent);
}

}  // namespace

SceneObject::SceneObject() : _inside(std::make_unique<Inside>()) {}
SceneObject::~SceneObject() = default;

Ref<SceneObject> SceneObject::Create(std::string name, const Ref<SceneObject>& parent) {
    // Called only for its exception: a destroyed parent has to show before a new object is made
    // that nothing would hold.
    Target(parent);
    SceneObject* object = Internals::NewObject(std::move(name));
    Internals::Enter(*object, parent);
    return Ref<SceneObject>(object);
}

// The parent must be set before RefreshActive, which reads it, and Settle comes last because it
// passes the outcome on to the components.
void Internals::Enter(SceneObject& object, const Ref<SceneObject>& parent) {
    SceneObject* to = Target(parent);
    In(object).parent = to;
    In(*to).children.push_back(&object);
    MarkStale(object);
    MarkLayout(*to);
    RefreshActive(object);
    Settle(object);
}

const std::string& SceneObject::Name() const { return _inside->name; }
void SceneObject::SetName(std::string name) { _inside->name = std::move(name); }
bool SceneObject::ActiveSelf() const { return _inside->activeSelf; }
bool SceneObject::ActiveInScene() const { return _inside->active; }

void SceneObject::SetActive(bool active) {
    if (_inside->activeSelf == active) return;
    _inside->activeSelf = active;
    const bool before = _inside->active;
    RefreshActive(*this);
    if (_inside->parent) Internals::MarkLayout(*_inside->parent);
    // Below an inactive parent only the object's own flag changes, and there is nothing to tell.
    if (_inside->active != before) Internals::Settle(*this);
}

// Handles stay good until all below have been told.
void SceneObject::Destroy() {
    Inside& in = *_inside;
    if (in.dying || !PulseMark()->beating) return;
    // Has to be set before RefreshActive, which turns a dying object off and with it everything
    // below. It also makes a second Destroy from a callback return at once.
    in.dying = true;
    Detach(*this);
    RefreshActive(*this);
    Internals::Bury(*this);
}

void SceneObject::DestroyChildren() {
    // Children gives a copy, since Destroy takes each child out of the live list. A child may also
    // be gone by its turn, if destroying a sibling destroyed it too.
    for (const Ref<SceneObject>& child : Children())
        if (child) child->Destroy();
}

Ref<SceneObject> SceneObject::Parent() const { return Ref<SceneObject>(Internals::Parent(*this)); }

void SceneObject::SetParent(const Ref<SceneObject>& parent, Keep keep) {
    SceneObject* to = Target(parent);
    Inside& in = *_inside;
    if (to == in.parent || in.dying) return;
    // Meeting this object on the way up from the new parent would mean a ring in the tree. Nothing
    // has been changed yet when this throws.
    for (SceneObject* up = to; up; up = Internals::In(*up).parent)
        if (up == this) throw std::invalid_argument("'" + in.name + "' can't be put below itself");
    // The overlay is part of the matrix. If it stayed on while measuring, a shift of 10 would go
    // into the anchored position and then be added again by the overlay.
    const Internals::Overlay overlay = Internals::OverlayOf(*this);  // no part of its place
    Internals::SetOverlay(*this, {});
    const Vec2 position = WorldPosition(), size = Size();
    const float rotation = WorldRotation();
    const Vec2 scale = Internals::WholeScale(*this);

    Detach(*this);
    in.parent = to;
    Internals::In(*to).children.push_back(this);
    // Needed even though setters follow, since those return early when a value stays the same,
    // while the parent's matrix and size are different now.
    Internals::MarkStale(*this);
    if (keep == Keep::WorldPlace) {
        const Vec2 outer = Internals::WholeScale(*to);
        // Whole scale is the product up the tree: 2 under a parent of 4 becomes 0.5. On an axis
        // where the parent's scale is 0 no value would do, so the own scale stays.
        SetScale({outer.x ? scale.x / outer.x : in.scale.x, outer.y ? scale.y / outer.y : in.scale.y});
        SetRotation(rotation - to->WorldRotation());
        SetSize(size);
        SetWorldPosition(position);
    }
    Internals::SetOverlay(*this, overlay);
    Internals::MarkLayout(*to);
    const bool before = in.active;
    RefreshActive(*this);
    if (in.active != before) Internals::Settle(*this);
}

// The handles are a copy, so the caller may change the tree while going through them.
std::vector<Ref<SceneObject>> SceneObject::Children() const {
    std::vector<Ref<SceneObject>> copy;
    copy.reserve(_inside->children.size());
    for (SceneObject* child : _inside->children) copy.emplace_back(child);
    return copy;
}

int SceneObject::ChildCount() const { return int(_inside->children.size()); }

Ref<SceneObject> SceneObject::Child(int index) const {
    if (index < 0 || index >= ChildCount()) throw std::out_of_range("'" + Name() + "' has no child " + std::to_string(index));
    return Ref<SceneObject>(_inside->children[index]);
}

int SceneObject::SiblingIndex() const {
    if (!_inside->parent) return 0;
    const auto& siblings = Internals::In(*_inside->parent).children;
    return int(std::find(siblings.begin(), siblings.end(), this) - siblings.begin());
}

void SceneObject::SetSiblingIndex(int index) {
    if (!_inside->dying) Place(*this, index);
}
void SceneObject::SetAsFirstSibling() { SetSiblingIndex(0); }
void SceneObject::SetAsLastSibling() { SetSiblingIndex(std::numeric_limits<int>::max()); }

// Goes down one name at a time and takes the first child with that name, active or not. It doesn't
// go back: if two children are called "a" and only the second has a "b", "a/b" finds nothing. An
// empty path gives the object itself.
Ref<SceneObject> SceneObject::Find(std::string_view path) const {
    const SceneObject* at = this;
    while (!path.empty()) {
        const std::size_t slash = path.find('/');
        const std::string_view name = path.substr(0, slash);
        const SceneObject* next = nullptr;
        for (SceneObject* child : at->_inside->children) {
            if (child->_inside->name != name) continue;
            next = child;
            break;
        }
        if (!next) return {};
        at = next;
        path = slash == path.npos ? std::string_view() : path.substr(slash + 1);
    }
    return Ref<SceneObject>(const_cast<SceneObject*>(at));
}

void SceneObject::Remove(const Ref<Component>& component) {
    Component& c = *component;
    if (Internals::ObjectOf(c) != this) throw std::invalid_argument("'" + Name() + "' doesn't have that component");
    Internals::Discard(c);
}

void SceneObject::EachComponent(const std::function<bool(Component&)>& more) const {
    for (Component* c : _inside->components)
        if (c->PulseMark()->beating && !more(*c)) return;
}

// Goes depth first, an object's own components before its children's. An inactive object ends its
// branch, since nothing below it can be active. EachComponent doesn't say whether it was stopped,
// so the answer is kept in going, which then ends the loops on every level.
void SceneObject::EachBelow(bool inactiveToo, const std::function<bool(Component&)>& more) const {
    bool going = true;
    const std::function<void(const SceneObject&)> visit = [&](const SceneObject& object) {
        if (!inactiveToo && !object._inside->active) return;
        object.EachComponent([&](Component& c) { return going = more(c); });
        for (SceneObject* child : object._inside->children) {
            if (!going) return;
            visit(*child);
        }
    };
    visit(*this);
}

Component* SceneObject::AddComponent(Component* (*make)()) {
    Component* component = Internals::Attach(*this, make());
    Internals::Settle(*component);
    return component;
}

}  // namespace Vandrel
