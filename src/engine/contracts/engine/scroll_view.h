#pragma once

#include "engine/control.h"
#include "streams/observable.h"

namespace Vandrel {

// Normalised position: 0 is the lower or left end of the content, 1 the upper or right end; setting it stops a glide.
//
// Fields: content (by default the first child), viewport (the content's parent), vertical, horizontal, elastic, draggable.
class ScrollView : public Control {
public:
    ScrollView();
    ~ScrollView() override;
    Vec2 Position() const;
    void SetPosition(Vec2 normalised);
    float VerticalPosition() const { return Position().y; }
    void SetVerticalPosition(float normalised) { SetPosition({Position().x, normalised}); }
    Observable<Vec2> Moved() const;
    void SetDraggable(bool on);
    Ref<SceneObject> Content() const;
    Ref<SceneObject> Viewport() const;
    void Hold();        // stops a glide
    bool Held() const;  // the finger drags it

private:
    void OnCreated() override;
    void OnDisabled() override;
    void OnLateUpdate() override;
    bool TakesPress() const override { return false; }
    bool WantsDrag(Vec2 direction) const override;
    bool WantsWheel(Vec2 steps) const override;
    void DragStarted(const Pointer& at) override;
    void Dragged(const Pointer& at) override;
    void DragEnded(const Pointer& at) override;
    void Wheeled(Vec2 steps) override;
    void TellMoved();
    bool Ready() const;
    struct State;
    std::unique_ptr<State> _state;
};

}  // namespace Vandrel
