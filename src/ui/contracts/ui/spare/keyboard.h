#pragma once

#include "engine/animator.h"
#include "engine/button.h"
#include "engine/graphics.h"
#include "streams/subject.h"

// The game's own keyboard, drawn in its screens. The keys of the machine move it, too.
namespace Vandrel::Keyboards {

enum Modifier { ShiftFlag = 1, ControlFlag = 2, AltFlag = 4, CommandFlag = 8, CapsFlag = 32 };

constexpr int BackspaceCode = 8;

// Beside a button. Pressed at once, held again and again while the finger stays, submitted by a tap.
class Key final : public Control {
public:
    std::string DisplayText() const;
    void SetDisplayText(const std::string& text);
    int AsciiCode() const { return _ascii; }  // of a letter its code point
    void SetAsciiCode(int code) { _ascii = code; }
    Ref<Vandrel::Animator> Animator() const { return _animator; }

    Observable<Ref<Key>> OnPressed() const { return _pressed.AsObservable(); }
    Observable<Ref<Key>> OnReleased() const { return _released.AsObservable(); }
    Observable<Ref<Key>> OnSubmit() const { return _submit.AsObservable(); }
    Observable<Ref<Key>> OnHold() const { return _hold.AsObservable(); }

    void OnPointerDown();
    void OnPointerUp();
    void Strike();                  // a short tap without a finger
    void ShowModifiers(int flags);  // a modifier key is lit while it holds

private:
    void OnCreated() override;
    void OnDisabled() override { OnPointerUp(); }
    void PointerDown(const Pointer&) override { OnPointerDown(); }
    void PointerUp(const Pointer&) override { OnPointerUp(); }
    void RepeatAfter(TimeSpan wait);

    std::vector<Ref<Text>> _displayTextList = Field("labels", &_displayTextList, std::vector<Ref<Text>>());
    Ref<Button> _button = Field("button", &_button);
    int _ascii = Field("code", &_ascii, 0);
    Ref<Vandrel::Animator> _animator = Field("animator", &_animator, Ref<Vandrel::Animator>());
    Ref<SceneObject> _lit = Field("lit", &_lit, Ref<SceneObject>());
    float _repeatInitialDelay = Field("repeatDelay", &_repeatInitialDelay, 0.5f);  // seconds
    float _repeatFrequency = Field("repeatEvery", &_repeatFrequency, 0.175f);
    float _repeatFrequencyIncrement = Field("repeatFaster", &_repeatFrequencyIncrement, 0.0f);  // shorter by this each time
    bool _down = false, _held = false;
    float _interval = 0;
    Subject<Ref<Key>> _pressed, _released, _submit, _hold;
    Disposer _repeat, _strike;
};

// The keys of one language, made when they are first shown.
class KeyMap final : public Component {
public:
    const std::string& Code() const { return _code; }  // "es", or "esMX" for a region of its own
    const std::vector<Ref<Key>>& Keys() const { return _keys; }
    void Show(bool on);

private:
    void MakeKeys();
    std::string _code = Field("code", &_code);
    std::vector<std::string> _rows = Field("rows", &_rows);
    TemplateRef _key = Field("key", &_key);
    TemplateRef _before = Field("before", &_before, TemplateRef());  // around the last row
    TemplateRef _after = Field("after", &_after, TemplateRef());
    Ref<SceneObject> _root;
    std::vector<Ref<Key>> _keys;
};

struct KeyboardInputEvent {
    Ref<Keyboards::Key> Key;
    int AsciiCode = 0;
    std::string PressedCharacter;  // what the key's label said
    int Modifiers = 0;

    bool Shift() const { return Modifiers & ShiftFlag; }
    bool Control() const { return Modifiers & ControlFlag; }
    bool Alt() const { return Modifiers & AltFlag; }
    bool Command() const { return Modifiers & CommandFlag; }
    bool Caps() const { return Modifiers & CapsFlag; }
    std::string UnicodeCharacter() const;  // a capital with shift or caps
};

class EmbeddedInGameKeyboard final : public Component {
public:
    void Init(const std::string& language, const std::string& region = "");
    void SwapKeyMap(const std::string& language, const std::string& region);  // none fits: no keys at all

    Observable<KeyboardInputEvent> OnPressed() const { return _pressed.AsObservable(); }
    Observable<KeyboardInputEvent> OnReleased() const { return _released.AsObservable(); }
    Observable<KeyboardInputEvent> OnSubmit() const { return _submit.AsObservable(); }
    Observable<KeyboardInputEvent> OnHold() const { return _hold.AsObservable(); }

    Ref<Key> GetKey(int code) const;  // absent if there is none
    std::vector<Ref<Key>> GetKeys() const;

private:
    void OnEnabled() override;
    void OnDisabled() override { _machine.Clear(); }
    void Enable(const Ref<KeyMap>& map);
    void TypeOnMachine(const std::string& text);
    KeyboardInputEvent EventOf(const Ref<Key>& key) const;
    void UpdateModifiers(int code);

    std::vector<Ref<KeyMap>> _keyMaps = Field("layouts", &_keyMaps);
    Ref<KeyMap> _current;
    int _modifiers = 0;  // for the next key
    int _stroke = 0;     // for all that the key pressed last still tells
    Subject<KeyboardInputEvent> _pressed, _released, _submit, _hold;
    Disposer _keys, _machine;
};

// One box for one letter.
class DisplaySlot final : public Component {
public:
    std::string Letter() const { return _letter->Value(); }
    void ShowLetter(const std::string& letter);  // empty: the placeholder instead
    std::string PlaceHolder() const { return _placeHolder->Value(); }
    void SetPlaceHolder(const std::string& text) { _placeHolder->SetValue(text); }
    void ShowBackground() { _background->SetEnabled(true); }
    void HideBackground() { _background->SetEnabled(false); }

private:
    Ref<Text> _letter = Field("letter", &_letter);
    Ref<Text> _placeHolder = Field("placeHolder", &_placeHolder);
    Ref<Image> _background = Field("background", &_background);
    Ref<SceneObject> _filled = Field("filled", &_filled, Ref<SceneObject>());  // seen behind a letter
};

std::string InCapitals(const std::string& text);
std::string RemoveLastCharacter(const std::string& word);
bool IsAppendable(int code);  // for fields that take Latin letters only
// The text after this key: one letter less, one more if there is room, or as it was.
std::string TextAfter(const KeyboardInputEvent& event, const std::string& text, std::size_t maxLength, bool latinOnly = false);

}  // namespace Vandrel::Keyboards
