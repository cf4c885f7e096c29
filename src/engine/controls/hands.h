#pragma once

#include "engine/control.h"
#include "engine/input.h"
#include "engine/object.h"
#include "engine/text_input.h"

namespace Vandrel {

// Whether no canvas group above the object (or on it) keeps input from it.
bool AdmitsInput(const SceneObject& object);

// What one pointer and one keyboard are doing to the scene.
class Hands {
public:
    static Hands& The();

    struct Event {
        enum class Kind { Down, Move, Up, Wheel, Press, Type } kind;
        Vec2 at;
        Key key{};
        bool shift = false;
        std::string text;
    };
    void Take(Event event) { _waiting.push_back(std::move(event)); }
    void TakeFromWindow();
    static bool WaitForWindow(int milliseconds);  // until something happens to it; false: nothing did
    void Step();

    // What a press at this place would do, front first. Stage units from the stage's middle.
    struct Reached {
        std::vector<SceneObject*> objects;
        SceneObject* taker = nullptr;
    };
    static Reached At(Vec2 stage);

    // Whether a tap on what this object's controls take would do anything.
    static bool Reacts(SceneObject& taker);
    static bool TakesPress(const SceneObject& object);
    // Whether a press now is the second of a double tap whose first one brought something else to this place. It was
    // meant for what was there, and touches nothing.
    bool IsEcho(Vec2 at, const SceneObject& taker) const;

    // Text inputs.
    void Focus(const Ref<TextInput>& input);  // absent: nothing has the focus
    const Ref<TextInput>& Focused() const { return _focused; }

    Vec2 position;  // world units

private:
    static bool Catches(const SceneObject& object);
    void Down(Vec2 at);
    void Move(Vec2 at);
    void Hover(Vec2 stage);
    void ShowCursor() const;
    void Up(Vec2 at, bool click);
    void Wheel(Vec2 at, Vec2 steps);
    void Press(Key key, bool shift);
    void FocusNext(bool backwards);
    static std::vector<Ref<Control>> ControlsOf(SceneObject& object);
    template <class F>
    static void Tell(const Ref<Control>& control, F f);

    std::vector<Event> _waiting;
    bool _down = false, _dragSought = false;
    Vec2 _start, _last;
    Ref<SceneObject> _touched, _pressedOn;
    Ref<SceneObject> _over;  // what a tap would reach, while nothing is pressed
    struct Click {
        Ref<SceneObject> on;
        Vec2 at;
        TimeSpan time;
    };
    Maybe<Click> _lastClick;
    std::vector<Ref<Control>> _pressed, _dragging;
    Ref<TextInput> _focused;
};

}  // namespace Vandrel
