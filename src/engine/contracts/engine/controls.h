#pragma once

#include "engine/component.h"
#include "engine/geometry.h"
#include "streams/observable.h"

namespace Vandrel {

class Graphic;
class SceneObject;
enum class Key;

struct Pointer {
    Vec2 position;  // world units
    Vec2 delta;     // since the last event
};

// What takes the pointer. A press goes to the nearest object upwards from what was touched that has enabled controls,
// and there to all of them; up follows on the same ones, wherever the finger is by then. A drag goes to the nearest
// control upwards that wants one in its direction, and takes the click away.
class Control : public Component {
protected:
    friend class Hands;
    Control() = default;
    virtual bool TakesPress() const { return true; }  // false: presses go on upwards
    virtual bool WantsDrag(Vec2 direction) const { return (void)direction, false; }
    virtual bool WantsWheel(Vec2 steps) const { return (void)steps, false; }
    virtual void PointerDown(const Pointer&) {}
    virtual void PointerUp(const Pointer&) {}
    virtual void PointerClicked(const Pointer&) {}
    virtual void DragStarted(const Pointer&) {}
    virtual void Dragged(const Pointer&) {}
    virtual void DragEnded(const Pointer&) {}
    virtual void Wheeled(Vec2 steps) { (void)steps; }
    virtual bool ReactsToTaps() const { return true; }  // false: takes the press, but a tap would do nothing
};

// Raw pointer events on an object, whatever other controls it has. Down and up go to the same object; a drag starts
// after a small distance.
class PointerEvents : public Control {
public:
    PointerEvents();
    ~PointerEvents() override;
    Observable<Pointer> Downs() const;
    Observable<Pointer> Clicks() const;
    Observable<Pointer> DragStarts() const;
    Observable<Pointer> Drags() const;
    Observable<Pointer> DragEnds() const;

private:
    bool WantsDrag(Vec2 direction) const override;
    void PointerDown(const Pointer& at) override;
    void PointerClicked(const Pointer& at) override;
    void DragStarted(const Pointer& at) override;
    void Dragged(const Pointer& at) override;
    void DragEnded(const Pointer& at) override;
    struct State;
    std::unique_ptr<State> _state;
};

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
    void PointerDown(const Pointer& at) override;
    void PointerUp(const Pointer& at) override;
    void PointerClicked(const Pointer& at) override;
    void ShowFace();
    struct State;
    std::unique_ptr<State> _state;
};

// Fields: on, group, mark and offMark (objects that are shown while it is on, or off), animator with the bool
// "selected", sound.
class Toggle : public Control {
public:
    Toggle();
    ~Toggle() override;
    bool On() const;
    void Set(bool on);  // raises Changed when it differs, also the others of its group
    void SetQuietly(bool on);
    Observable<bool> Changed() const;             // later changes only
    Observable<bool> Value() const;               // now, then changes
    const std::string& Sound() const;             // as of a button
    static Observable<Ref<Toggle>> AnyClicked();  // also where it stays as it is
    void SetGroup(const Ref<class ToggleGroup>& group);
    bool Interactable() const;
    void SetInteractable(bool on);

private:
    friend class ToggleGroup;
    void OnCreated() override;
    void OnEnabled() override;
    bool ReactsToTaps() const override;
    void PointerClicked(const Pointer& at) override;
    void ShowMark();
    struct State;
    std::unique_ptr<State> _state;
};

// At most one of its toggles is on. A tap turns the one that is on off again only with mayBeOff=true.
class ToggleGroup : public Component {
public:
    ToggleGroup();
    bool MayBeOff() const { return _mayBeOff; }

private:
    friend class Toggle;
    void Join(const Ref<Toggle>& toggle);
    void Leave(const Ref<Toggle>& toggle);
    void SwitchOffOthers(const Ref<Toggle>& but);
    std::vector<Ref<Toggle>> _members;
    bool _mayBeOff = false;
};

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

// One line of text. Fields: text (a Text; by default the first one below), hint (an object shown while it is empty),
// hidden, centred, limit (characters; 0: 1000).
class TextInput : public Control {
public:
    TextInput();
    ~TextInput() override;
    const std::string& Value() const;
    void SetValue(const std::string& text);  // raises Changed when it differs
    void SetQuietly(const std::string& text);
    Observable<std::string> Changed() const;
    Observable<std::string> Ended() const;      // Enter, or the focus left
    Observable<std::string> Submitted() const;  // Enter
    void Focus();
    bool Focused() const;

private:
    friend class Hands;
    void OnCreated() override;
    void OnDisabled() override;
    void OnUpdate() override;
    void PointerClicked(const Pointer& at) override;
    void FocusChanged(bool focused);
    void Insert(const std::string& text);
    void Press(Key key);
    void Edit(std::string text, std::size_t caret);
    void ShowValue();
    struct State;
    std::unique_ptr<State> _state;
};

// Fields: options, label (a Text that shows the selected one), list (an object, shown while it is open) and row (an
// object in it, copied for each option).
class Dropdown : public Control {
public:
    Dropdown();
    ~Dropdown() override;
    int Selected() const;
    void Select(int index);
    Observable<int> Changed() const;

private:
    void OnCreated() override;
    void OnDisabled() override;
    void PointerClicked(const Pointer& at) override;
    void Open();
    void Close();
    void ShowLabel();
    struct State;
    std::unique_ptr<State> _state;
};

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

// A scroll view that has only as many cells as can be seen, and fills them anew as they come back in.
// Fields: scroll (a ScrollView; its own object's by default), example (an object in the content) or cell (a template),
// columns, spacing, padding (left, bottom, right, top).
class RecyclingList : public Component {
public:
    RecyclingList();
    ~RecyclingList() override;
    void Show(int count, std::function<void(int index, Ref<SceneObject> cell)> fill);  // from the first cell
    void Refresh();

private:
    void OnCreated() override;
    void OnRectChanged() override;
    Ref<SceneObject> NewCell();
    void Place();
    struct State;
    std::unique_ptr<State> _state;
};

// One press of the back key reaches one handler: of those that accept it, the one whose object became active last.
class BackBehaviour : public Component {
public:
    BackBehaviour();
    // Answers whether it takes the press; without a function the object's button is clicked.
    void CloseWhenBackButton(std::function<bool()> onBack);

private:
    friend class Hands;
    static void PressNewest();
    bool Takes();
    std::function<bool()> _onBack;
};

}  // namespace Vandrel
