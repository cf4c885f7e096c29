#pragma once

#include "engine/field.h"
#include "engine/ref.h"

namespace Vandrel {

class SceneObject;

// What gives a scene object its behaviour. Components are created by templates or by SceneObject::Add, never by new.
//
// Order within one Instantiate: the fields of the whole template are bound; OnCreated of each component, parents
// first; presenters are made; OnEnabled of all; then the call returns. OnStarted follows before the first frame. A
// component below an inactive object is created when that object first becomes active.
class Component : public Handled {
public:
    Ref<SceneObject> Object() const;
    bool Enabled() const;      // the component's own switch
    void SetEnabled(bool on);  // raises OnEnabled / OnDisabled if the object is active in the scene
    bool ActiveAndEnabled() const;

    // Keeps something (a presenter, a subscription's target) until this component's own memory goes.
    void Keep(std::shared_ptr<void> companion);

    // What subscriptions owned by this component hang on; they end when it is destroyed.
    const std::shared_ptr<class LifetimeState>& Life() const;

    virtual void OnCreated() {}
    virtual void OnEnabled() {}
    virtual void OnStarted() {}
    virtual void OnUpdate() {}      // each frame while active and enabled
    virtual void OnLateUpdate() {}  // after the animators of the same frame
    virtual void OnDisabled() {}
    virtual void OnDestroyed() {}  // always after OnDisabled
    virtual void OnRectChanged() {}
    virtual void OnPaused(bool paused) { (void)paused; }

protected:
    Component();
    ~Component() override;

    // A value that the template sets by name:  Ref<Text> _price = Field("price", &_price);
    // Without a default the template must give it; with one it may.
    template <class T>
    FieldValue<T> Field(const char* name, T* where) {
        DeclareField(FieldSlot::Of(name, where, true));
        return {};
    }
    template <class T, class D>
    FieldValue<T> Field(const char* name, T* where, D&& byDefault) {
        DeclareField(FieldSlot::Of(name, where, false));
        return {T(std::forward<D>(byDefault))};
    }
    // An operation that animation events can call by name, with or without a text.
    void Operation(const char* name, std::function<void(const std::string&)> run);

private:
    friend class SceneObject;
    friend class SceneInternals;
    void DeclareField(FieldSlot slot);

    struct Inside;
    std::unique_ptr<Inside> _inside;
};

}  // namespace Vandrel
