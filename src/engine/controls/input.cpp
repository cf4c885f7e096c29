/*
 * Turns raw pointer, wheel and key events into calls on the controls of the scene. Hands::Step
 * works off the waiting events in order; a Down finds the object pressed, Moves may start a drag
 * or change what is hovered, and the Up ends both and decides whether it was a click. Handlers can
 * run frames, destroy objects or change the focus, so shared state is updated before they are
 * called and lists of controls are copied first. Positions are in world units and are turned into
 * stage units for Hands::At.
 */
#include "controls/hands.h"

#include "engine/back_behaviour.h"
#include "engine/scroll_view.h"
#include "graphics/drawing.h"
#include "scene/internals.h"
#include "streams/scheduler.h"
#include "streams/subject.h"
#include "system/system.h"

namespace Vandrel {

using Internals = SceneInternals;

namespace {

constexpr float DragStart = 0.1f;  // world units, about 20 stage units
// In world units too, as it is compared with the distance between two pointer positions.
constexpr float EchoReach = 0.25f;
constexpr TimeSpan EchoTime = TimeSpan::FromSeconds(0.3);

Subject<Vec2>& AllPresses() {
    // Created on first use and not deleted, so it can still be used while other statics are
    // destroyed at the end of the program.
    static Subject<Vec2>* presses = new Subject<Vec2>;
    return *presses;
}

Subject<std::string>& AllShortcuts() {
    static Subject<std::string>* shortcuts = new Subject<std::string>;
    return *shortcuts;
}

Subject<Key>& AllFreeKeys() {
    static Subject<Key>* keys = new Subject<Key>;
    return *keys;
}

Vec2 ToStage(Vec2 world) { return world * (1 / Internals::WorldPerUnit); }

}  // namespace

void Input::PointerDown(Vec2 at) { Hands::The().Take({Hands::Event::Kind::Down, at}); }
void Input::PointerMove(Vec2 at) { Hands::The().Take({Hands::Event::Kind::Move, at}); }
void Input::PointerUp(Vec2 at) { Hands::The().Take({Hands::Event::Kind::Up, at}); }
void Input::Wheel(Vec2 at, Vec2 steps) {
    // The Move comes first because the wheel acts at the position last known; the second event
    // carries steps in place of a point.
    Hands::The().Take({Hands::Event::Kind::Move, at});
    Hands::The().Take({Hands::Event::Kind::Wheel, steps});
}
void Input::Press(Key key, bool shift) { Hands::The().Take({Hands::Event::Kind::Press, {}, key, shift}); }
void Input::Type(const std::string& text) { Hands::The().Take({Hands::Event::Kind::Type, {}, {}, false, text}); }
void Input::Step() { Hands::The().Step(); }

Vec2 Input::Pointer() { return Hands::The().position; }
Observable<Vec2> Input::Presses() { return AllPresses(); }
Observable<std::string> Input::Shortcuts() { return AllShortcuts(); }
Observable<Key> Input::FreeKeys() { return AllFreeKeys(); }
std::vector<Ref<SceneObject>> Input::ObjectsAt(Vec2 at) {
    std::vector<Ref<SceneObject>> objects;
    for (SceneObject* one : Hands::At(ToStage(at)).objects) objects.emplace_back(one);
    return objects;
}
Ref<SceneObject> Input::TakerAt(Vec2 at) { return Ref<SceneObject>(Hands::At(ToStage(at)).taker); }

Hands& Hands::The() {
    static Hands* hands = [] {
        // The callback calls The() again, so it must not run before this initialisation has ended;
        // it is only registered here.
        Internals::OnFrame(FrameStep::Input, [] { The().Step(); });
        return new Hands;
    }();
    return *hands;
}

void Hands::Step() {
    if (Drawing::HasWindow()) TakeFromWindow();
    // A handler may wait for more by running frames itself: what it finds is what was left.
    while (!_waiting.empty()) {
        const Event event = std::move(_waiting.front());
        _waiting.erase(_waiting.begin());
        // A bare move does not count as a touch, while everything else does.
        if (event.kind != Event::Kind::Move) System::Touched();
        switch (event.kind) {
            case Event::Kind::Down: Down(event.at); break;
            case Event::Kind::Move: Move(event.at); break;
            case Event::Kind::Up: Up(event.at, true); break;
            case Event::Kind::Wheel: Wheel(position, event.at); break;
            case Event::Kind::Press: Press(event.key, event.shift); break;
            case Event::Kind::Type:
                // Text belongs to the focused input; without one it goes out as a shortcut.
                if (_focused) Internals::Guarded(&*_focused->Object(), "text", [&] { _focused->Insert(event.text); });
                else AllShortcuts().OnNext(event.text);
                break;
        }
    }
}

std::vector<Ref<Control>> Hands::ControlsOf(SceneObject& object) {
    std::vector<Ref<Control>> controls;
    for (Component* c : Internals::Components(object))
        if (Control* control = dynamic_cast<Control*>(c); control && c->ActiveAndEnabled()) controls.emplace_back(control);
    return controls;
}

bool Hands::Reacts(SceneObject& taker) {
    const std::vector<Ref<Control>> controls = ControlsOf(taker);
    return std::any_of(controls.begin(), controls.end(), [](const Ref<Control>& c) { return c->ReactsToTaps(); });
}

// A second tap within 0.3 seconds and 0.25 world units of the last click is ignored if it would
// hit something else. When a click closes a popup, a quick second tap thus does not press what lay
// beneath. Repeated taps on the same object do count.
bool Hands::IsEcho(Vec2 at, const SceneObject& taker) const {
    return _lastClick && Clock::Now() - _lastClick->time < EchoTime && (at - _lastClick->at).Length() < EchoReach &&
           !(_lastClick->on && &*_lastClick->on == &taker);
}

template <class F>
void Hands::Tell(const Ref<Control>& control, F f) {
    // The control may have gone since the list was made, as an earlier handler can destroy it.
    if (control) Internals::Guarded(&*control->Object(), "pointer", [&] { f(*control); });
}

void Hands::Down(Vec2 at) {
    if (_down) Up(_last, false);  // one finger only; this one's end was lost
    position = _start = _last = at;
    _down = true;
    _dragSought = false;
    // Listeners hear of the press before the hit test, so At sees whatever they change in the
    // scene.
    AllPresses().OnNext(at);
    Reached reached = At(ToStage(at));
    // An echo loses only its taker: the touched object stays, so lists can still be held and
    // dragged.
    if (reached.taker && IsEcho(at, *reached.taker)) reached.taker = nullptr;
    _touched = Ref<SceneObject>(reached.objects.empty() ? nullptr : reached.objects.front());
    _pressedOn = Ref<SceneObject>(reached.taker);
    _pressed = reached.taker ? ControlsOf(*reached.taker) : std::vector<Ref<Control>>();
    // A press on anything but the focused input, or on nothing, ends the editing.
    if (_focused && !(_focused->Object() == _pressedOn)) Focus({});
    // A touch holds every list that is still gliding above it.
    for (Ref<SceneObject> o = _touched; o; o = o->Parent())
        if (Ref<ScrollView> scroll = o->Get<ScrollView>()) scroll->Hold();
    // A copy, since a handler that runs frames may bring the Up, which empties _pressed during
    // this loop.
    const std::vector<Ref<Control>> pressed = _pressed;
    for (const Ref<Control>& one : pressed) Tell(one, [&](Control& c) { c.PointerDown({at}); });
}

void Hands::Move(Vec2 at) {
    const Vec2 delta = at - _last;
    position = _last = at;
    if (!_down) return Hover(ToStage(at));
    // The search for something to drag happens once per press, as soon as the pointer is far
    // enough from its start. It climbs from the touched object and stops at the first one with a
    // willing control; all willing controls of that object take part.
    if (!_dragSought && (at - _start).Length() >= DragStart) {
        _dragSought = true;
        const Vec2 direction = at - _start;
        for (Ref<SceneObject> o = _touched; o && _dragging.empty(); o = o->Parent())
            for (const Ref<Control>& one : ControlsOf(*o))
                if (AdmitsInput(*o) && one->WantsDrag(direction)) _dragging.push_back(one);
        const std::vector<Ref<Control>> dragging = _dragging;
        for (const Ref<Control>& one : dragging) {
            Tell(one, [&](Control& c) { c.DragStarted({_start}); });
            // The first step covers the whole way from the start, so the distance spent on
            // reaching the threshold is not lost. Later steps carry only what was added since the
            // last Move.
            Tell(one, [&](Control& c) { c.Dragged({at, direction}); });
        }
    } else if (delta != Vec2()) {
        const std::vector<Ref<Control>> dragging = _dragging;
        for (const Ref<Control>& one : dragging) Tell(one, [&](Control& c) { c.Dragged({at, delta}); });
    }
}

// Another object under the pointer, or none: the controls of both hear of it.
void Hands::Hover(Vec2 stage) {
    SceneObject* taker = At(stage).taker;
    // A taker that does not react to taps counts as none, so leaving a button for it ends the
    // hover.
    const Ref<SceneObject> now(taker && Reacts(*taker) ? taker : nullptr);
    if (now == _over) return;
    const Ref<SceneObject> before = std::exchange(_over, now);
    if (before)
        for (const Ref<Control>& one : ControlsOf(*before)) Tell(one, [](Control& c) { c.PointerOver(false); });
    if (now)
        for (const Ref<Control>& one : ControlsOf(*now)) Tell(one, [](Control& c) { c.PointerOver(true); });
}

void Hands::Up(Vec2 at, bool click) {
    // The last stretch is handled as a Move, which may still start a drag and so prevent the
    // click.
    if (at != _last) Move(at);
    // Reached without a press when the Up had no Down, or when a handler called by that Move has
    // already ended it.
    if (!_down) return;
    _down = false;
    // All is cleared before the first handler runs, so a new press from within one starts afresh.
    const std::vector<Ref<Control>> dragged = std::exchange(_dragging, {});
    const std::vector<Ref<Control>> pressed = std::exchange(_pressed, {});
    const Ref<SceneObject> on = std::exchange(_pressedOn, {});
    for (const Ref<Control>& one : pressed) Tell(one, [&](Control& c) { c.PointerUp({at}); });
    for (const Ref<Control>& one : dragged) Tell(one, [&](Control& c) { c.DragEnded({at}); });
    // A click needs a release over the object that was pressed, and no drag. If the pointer went
    // far but no control wanted the drag, it can still be a click.
    if (!click || !dragged.empty() || !on || At(ToStage(at)).taker != &*on) return;
    // Noted before the handlers run, so a press they let in is already checked against this click.
    _lastClick = Click{on, at, Clock::Now()};
    // An earlier handler may have destroyed or disabled the next control.
    for (const Ref<Control>& one : pressed)
        if (one && one->ActiveAndEnabled()) Tell(one, [&](Control& c) { c.PointerClicked({at}); });
}

void Hands::Wheel(Vec2 at, Vec2 steps) {
    const Reached reached = At(ToStage(at));
    for (Ref<SceneObject> o(reached.objects.empty() ? nullptr : reached.objects.front()); o; o = o->Parent())
        for (const Ref<Control>& one : ControlsOf(*o))
            if (AdmitsInput(*o) && one->WantsWheel(steps)) return Tell(one, [&](Control& c) { c.Wheeled(steps); });
}

void Hands::Press(Key key, bool shift) {
    // Back comes first, so it works during editing too.
    if (key == Key::Back) return BackBehaviour::PressFront();
    if (!_focused && (key == Key::Up || key == Key::Down)) return Wheel({}, {0, key == Key::Up ? 1.0f : -1.0f});
    if (!_focused) return AllFreeKeys().OnNext(key);
    if (key == Key::Tab) return FocusNext(shift);
    Internals::Guarded(&*_focused->Object(), "key", [&] { _focused->Press(key); });
}

void Hands::Focus(const Ref<TextInput>& input) {
    if (_focused == input) return;
    // _focused changes before anyone is told. If the old input's handler moves the focus on, the
    // check below keeps this input from hearing that it has it.
    const Ref<TextInput> before = std::exchange(_focused, input);
    if (before) Internals::Guarded(&*before->Object(), "end of editing", [&] { before->FocusChanged(false); });
    if (input && _focused == input) input->FocusChanged(true);
}

void Hands::FocusNext(bool backwards) {
    std::vector<Ref<TextInput>> inputs;
    for (SceneObject* o : Internals::InDrawingOrder())
        if (TextInput* input = Internals::First<TextInput>(*o); input && input->ActiveAndEnabled() && AdmitsInput(*o)) inputs.emplace_back(input);
    if (backwards) std::reverse(inputs.begin(), inputs.end());
    auto here = std::find(inputs.begin(), inputs.end(), _focused);
    // Only from a field to the next: a form beneath a popup is not to be reached by key.
    if (here == inputs.end() || inputs.size() < 2) return;
    // After the last input comes the first: with three of them, Tab on the third leads to the
    // first. Going backwards is the same step through the reversed list.
    Focus(++here == inputs.end() ? inputs.front() : *here);
}

}  // namespace Vandrel
