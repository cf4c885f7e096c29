#pragma once

#include "engine/component.h"
#include "engine/geometry.h"

namespace Vandrel {

enum class Keep { WorldPlace, LocalPlace };

// Whatever code adds to an object, known before it does so: a check names classes that nothing makes.
bool NoteMadeByCode(const std::type_info& type);
template <class T>
inline const bool MadeByCode = NoteMadeByCode(typeid(T));

// A node of the scene: a rectangle with children and components. Draw order is sibling order.
class SceneObject final : public Handled {
public:
    static Ref<SceneObject> Create(std::string name, const Ref<SceneObject>& parent = {});  // no parent: scene root

    const std::string& Name() const;
    void SetName(std::string name);

    // The object's own flag, and whether its parents let it take effect. OnEnabled and OnDisabled run inside SetActive.
    bool ActiveSelf() const;
    bool ActiveInScene() const;
    void SetActive(bool active);

    // Gone at once for handles, searches, layout, clicks and timers; OnDisabled and OnDestroyed run inside the call;
    // the memory goes at the end of the frame.
    void Destroy();
    void DestroyChildren();

    Ref<SceneObject> Parent() const;
    void SetParent(const Ref<SceneObject>& parent, Keep keep = Keep::WorldPlace);
    std::vector<Ref<SceneObject>> Children() const;  // a copy: children may come and go meanwhile
    int ChildCount() const;
    Ref<SceneObject> Child(int index) const;
    int SiblingIndex() const;
    void SetSiblingIndex(int index);
    void SetAsFirstSibling();
    void SetAsLastSibling();
    Ref<SceneObject> Find(std::string_view path) const;  // "Card/Title" below this object, inactive ones included; absent if none

    // Components, by class or by an interface that they implement. Absent where there is none.
    template <class T>
    Ref<T> Get() const {
        Ref<T> found;
        EachComponent([&](Component& c) { return !Take(c, found); });
        return found;
    }
    template <class T>
    std::vector<Ref<T>> GetAll() const {
        std::vector<Ref<T>> found;
        EachComponent([&](Component& c) { return Collect(c, found); });
        return found;
    }
    // Below this object, itself first, then depth first.
    template <class T>
    Ref<T> InChildren(bool inactiveToo = false) const {
        Ref<T> found;
        EachBelow(inactiveToo, [&](Component& c) { return !Take(c, found); });
        return found;
    }
    template <class T>
    std::vector<Ref<T>> AllInChildren(bool inactiveToo = false) const {
        std::vector<Ref<T>> found;
        EachBelow(inactiveToo, [&](Component& c) { return Collect(c, found); });
        return found;
    }
    template <class T>
    Ref<T> Add() {
        (void)&MadeByCode<T>;
        return Ref<T>(static_cast<T*>(AddComponent([]() -> Component* { return new T; })));
    }
    template <class T>
    Ref<T> GetOrAdd() {
        Ref<T> have = Get<T>();
        return have ? have : Add<T>();
    }
    void Remove(const Ref<Component>& component);

    // Placement in the parent. Anchors are fractions of the parent's size; offsets are stage units from the anchors to
    // the lower left and upper right corners. Pivot: a fraction of the own size.
    Vec2 AnchorMin() const;
    Vec2 AnchorMax() const;
    void SetAnchors(Vec2 min, Vec2 max);
    Vec2 OffsetMin() const;
    Vec2 OffsetMax() const;
    void SetOffsets(Vec2 min, Vec2 max);
    Vec2 Pivot() const;
    void SetPivot(Vec2 pivot);
    Vec2 AnchoredPosition() const;  // of the pivot, from the anchors' reference point
    void SetAnchoredPosition(Vec2 position);
    Vec2 SizeDelta() const;  // size less the distance between the anchors
    void SetSizeDelta(Vec2 delta);
    Vec2 Size() const;  // as it is now; after changes of layout groups: RebuildLayout() first
    void SetSize(Vec2 size);
    void StretchOverParent();  // anchors 0..1, offsets 0, pivot in the middle, scale 1

    Vec2 LocalPosition() const;  // of the pivot, from the parent's pivot
    void SetLocalPosition(Vec2 position);
    Vec2 Scale() const;
    void SetScale(Vec2 scale);
    float Rotation() const;  // degrees, counter-clockwise, read back in [0, 360)
    void SetRotation(float degrees);
    Vec2 WorldPosition() const;  // world units: the middle of the stage is 0,0, which is 10 high
    void SetWorldPosition(Vec2 position);
    float WorldRotation() const;
    std::array<Vec2, 4> WorldCorners() const;  // lower left, upper left, upper right, lower right
    Vec2 LocalToWorld(Vec2 point) const;       // local: from the own pivot, in stage units
    Vec2 WorldToLocal(Vec2 point) const;

    // Measures and arranges this object and all below it now; exact when it returns.
    void RebuildLayout();

private:
    friend class SceneInternals;
    SceneObject();
    ~SceneObject() override;

    // Each until `more` answers false. They pass over what is gone.
    void EachComponent(const std::function<bool(Component&)>& more) const;
    void EachBelow(bool inactiveToo, const std::function<bool(Component&)>& more) const;
    Component* AddComponent(Component* (*make)());
    template <class T>
    static bool Take(Component& c, Ref<T>& to) {
        T* as = dynamic_cast<T*>(&c);
        if (as) to = Ref<T>(as, c.PulseMark());
        return as;
    }
    template <class T>
    static bool Collect(Component& c, std::vector<Ref<T>>& to) {
        Ref<T> one;
        if (Take(c, one)) to.push_back(one);
        return true;
    }

    struct Inside;
    std::unique_ptr<Inside> _inside;
};

}  // namespace Vandrel
