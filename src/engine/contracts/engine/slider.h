#pragma once

#include "engine/control.h"
#include "streams/observable.h"

namespace Vandrel {

// Fields: min, max, value, whole (numbers only), fixed (not for the finger), handle (an object that runs along its
// parent's width), bar (a filled Image).
class Slider : public Control {
public:
    Slider();
    ~Slider() override;
    float Value() const;
    void SetValue(float value);  // kept within its range
    float Min() const;
    float Max() const;
    void SetRange(float min, float max);
    Observable<float> Changed() const;

private:
    void OnCreated() override;
    bool TakesPress() const override;
    bool WantsDrag(Vec2 direction) const override;
    void PointerClicked(const Pointer& at) override;
    void Dragged(const Pointer& at) override;
    void Follow(const Pointer& at);
    void ShowValue();
    struct State;
    std::unique_ptr<State> _state;
};

}  // namespace Vandrel
