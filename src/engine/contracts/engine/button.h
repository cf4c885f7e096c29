#pragma once

#include "engine/control.h"
#include "streams/observable.h"

namespace Vandrel {

// Interactable: takes clicks and looks so. Component disabled: takes none but keeps its look.
//
// Fields: face (an Image; its own object's by default) with pressed and disabled pictures; animator, whose states Normal,
// Pressed and Disabled are played where it has them; content, which sinks by `sink` while it is pressed; sound;
// dims (whether its graphics look unusable while it isn't interactable; those of its content if it has one).
class Button : public Control {
public:
    Button();
    ~Button() override;
    Observable<Unit> Clicked() const;
    void Click();  // as if it were tapped; nothing happens where a tap would do nothing
    bool Interactable() const;
    void SetInteractable(bool on);
    const std::string& Sound() const;  // what a click sounds like; empty: as usual; "none"
    void SetSound(const std::string& sound);
    static Observable<Ref<Button>> AnyClicked();  // before its own handlers run

private:
    void OnCreated() override;
    void OnEnabled() override;
    void OnDisabled() override;
    bool ReactsToTaps() const override;
    void PointerOver(bool on) override;
    void PointerDown(const Pointer& at) override;
    void PointerUp(const Pointer& at) override;
    void PointerClicked(const Pointer& at) override;
    void ShowFace();
    struct State;
    std::unique_ptr<State> _state;
};

}  // namespace Vandrel
