#pragma once

#include "engine/component.h"
#include "engine/geometry.h"
#include "streams/observable.h"

namespace Vandrel {

struct Pointer {
    Vec2 position;  // world units
    Vec2 delta;     // since the last event
};

// Raw pointer events on an object, whatever other controls it has. Down and up go to the same object; a drag starts
// after a small distance.
class PointerEvents : public Component {
public:
    PointerEvents();
    ~PointerEvents() override;
    Observable<Pointer> Downs() const;
    Observable<Pointer> Ups() const;
    Observable<Pointer> Clicks() const;
    Observable<Pointer> DragStarts() const;
    Observable<Pointer> Drags() const;
    Observable<Pointer> DragEnds() const;

private:
    friend class Input;
    struct State;
    std::unique_ptr<State> _state;
};

// Interactable: takes clicks and looks so. Component disabled: takes none but keeps its look.
class Button : public Component {
public:
    Button();
    ~Button() override;
    Observable<Unit> Clicked() const;
    void Click();  // as if it were tapped; nothing happens where a tap would do nothing
    bool Interactable() const;
    void SetInteractable(bool on);

private:
    friend class Input;
    struct State;
    std::unique_ptr<State> _state;
};

class Toggle : public Component {
public:
    Toggle();
    ~Toggle() override;
    bool On() const;
    void Set(bool on);                   // raises Changed when it differs, also the others of its group
    void SetQuietly(bool on);
    Observable<bool> Changed() const;    // later changes only
    Observable<bool> Value() const;      // now, then changes
    void SetGroup(const Ref<class ToggleGroup>& group);
    bool Interactable() const;
    void SetInteractable(bool on);

private:
    friend class Input;
    struct State;
    std::unique_ptr<State> _state;
};

// At most one of its toggles is on.
class ToggleGroup : public Component {
public:
    ToggleGroup();

private:
    friend class Toggle;
    std::vector<Ref<Toggle>> _members;
    bool _mayBeOff = false;
};

class Slider : public Component {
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
    friend class Input;
    struct State;
    std::unique_ptr<State> _state;
};

class TextInput : public Component {
public:
    TextInput();
    ~TextInput() override;
    const std::string& Value() const;
    void SetValue(const std::string& text);  // raises Changed when it differs
    void SetQuietly(const std::string& text);
    Observable<std::string> Changed() const;
    Observable<std::string> Ended() const;  // Enter, or the focus left
    void SetHidden(bool hidden);            // shows dots, for passwords
    void Focus();
    bool Focused() const;

private:
    friend class Input;
    struct State;
    std::unique_ptr<State> _state;
};

class Dropdown : public Component {
public:
    Dropdown();
    ~Dropdown() override;
    void SetOptions(std::vector<std::string> options);
    int Selected() const;
    void Select(int index);
    Observable<int> Changed() const;

private:
    struct State;
    std::unique_ptr<State> _state;
};

// Normalised position: 0 is the lower or left end of the content, 1 the upper or right end; setting it stops a glide.
class ScrollView : public Component {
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

private:
    friend class Input;
    struct State;
    std::unique_ptr<State> _state;
};

// A scroll view that has only as many cells as can be seen, and fills them anew as they come back in.
class RecyclingList : public Component {
public:
    RecyclingList();
    ~RecyclingList() override;
    void Show(int count, std::function<void(int index, Ref<SceneObject> cell)> fill);  // from the first cell
    void Refresh();

private:
    struct State;
    std::unique_ptr<State> _state;
};

// One press of the back key reaches one handler: of those that accept it, the one whose object became active last.
class BackKey : public Component {
public:
    BackKey();
    // Answers whether it takes the press; without a function the object's button is clicked.
    void Handle(std::function<bool()> onBack);

private:
    friend class Input;
    std::function<bool()> _onBack;
};

}  // namespace Vandrel
