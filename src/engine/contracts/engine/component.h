#pragma once

#include "engine/field.h"
#include "engine/ref.h"

namespace Vandrel {

class SceneObject;

// What gives a scene object its behaviour. Components are created by templates or by SceneObject::Add, never by new.
//
// Order within one Instantiate: the fields of the whole template are bound; OnCreated of each component, parents
// first; presenters are made; OnEnabled of all; then the call returns. OnStarted follows before the first frame. A
// component below an inactive object is created when that object first becomes active. An activation or Instantiate
// inside one of these callbacks is complete when it returns, like any other.
class Component : public Handled, public Described {
public:
    Ref<SceneObject> Object() const;
    bool Enabled() const;      // the component's own switch
    void SetEnabled(bool on);  // raises OnEnabled / OnDisabled if the object is active in the scene
    bool ActiveAndEnabled() const;

    // Keeps something (a presenter, a subscription's target) until this component's own memory goes.
    void Keep(std::shared_ptr<void> companion);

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

    // An operation that animation events can call by name, with or without a text.
    void Operation(const char* name, std::function<void(const std::string&)> run);

private:
    friend class SceneObject;
    friend class SceneInternals;

    struct Inside;
    std::unique_ptr<Inside> _inside;
};

}  // namespace Vandrel
