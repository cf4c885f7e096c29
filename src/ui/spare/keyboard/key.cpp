/*
 * Turns touches and simulated strokes on a key into press, hold, release and submit events, and
 * works out what such an event does to a text. A press starts a timer that renews itself and sends
 * holds until the release; a click submits only if no hold came first. The keyboard keeps the
 * modifier flags, and TextAfter applies one event to a text without changing any state.
 */
#include "engine/object.h"
#include "foundation/text.h"
#include "streams/scheduler.h"
#include "ui/spare/keyboard.h"

namespace Vandrel::Keyboards {

namespace {
const TimeSpan strikeTime = TimeSpan::FromSeconds(0.1);
constexpr float shortestInterval = 1 / 60.0f;

// The result 0 means "not a modifier", and callers rely on it: UpdateModifiers then drops the
// one-key flags, and TextAfter may take the code for a letter.
int FlagOf(int code) {
    switch (code) {
        case 301: return CapsFlag;
        case 303:
        case 304: return ShiftFlag;
        case 305:
        case 306: return ControlFlag;
        case 307:
        case 308:
        case 313: return AltFlag;
        case 309:
        case 310: return CommandFlag;
        default: return 0;
    }
}

char32_t Capital(char32_t letter) {
    // Small letters here lie 0x20 above their capitals, so 0xE9 (é) gives 0xC9 (É). 0xF7 is the
    // division sign and has no capital.
    const bool latin = (letter >= U'a' && letter <= U'z') || (letter >= 0xE0 && letter <= 0xFE && letter != 0xF7);
    if (latin || (letter >= 0x430 && letter <= 0x44F)) return letter - 0x20;
    if (letter >= 0x450 && letter <= 0x45F) return letter - 0x50;
    return letter;
}
}  // namespace

std::string InCapitals(const std::string& text) {
    std::u32string letters = ToLetters(text);
    for (char32_t& letter : letters) letter = Capital(letter);
    return FromLetters(letters);
}

void Key::OnCreated() {
    _button->Clicked().Subscribe(*this, [this] {
        if (!_held) _submit.OnNext(Ref<Key>(this));
    });
}

std::string Key::DisplayText() const { return _displayTextList.empty() ? "" : _displayTextList.front()->Value(); }
void Key::SetDisplayText(const std::string& text) {
    for (const Ref<Text>& label : _displayTextList) label->SetValue(text);
}

void Key::OnPointerDown() {
    if (_down) return;
    _down = true;
    _held = false;
    _interval = _repeatFrequency;
    // _held is not reset on release but here, so a click that follows the release still knows that
    // the key had repeated.
    _repeat.Clear();
    RepeatAfter(TimeSpan::FromSeconds(_repeatInitialDelay + _repeatFrequency));
    _pressed.OnNext(Ref<Key>(this));
}

void Key::OnPointerUp() {
    if (!_down) return;
    _down = false;
    _repeat.Clear();
    _released.OnNext(Ref<Key>(this));
}

void Key::RepeatAfter(TimeSpan wait) {
    Timer(wait).Subscribe(_repeat, [this] {
        _held = true;
        // With a frequency of 0.1 and an increment of 0.02 the waits after the first are 0.08,
        // 0.06 and so on, down to 1/60 s. The inner max keeps the upper bound from falling below
        // the lower one, which std::clamp does not allow.
        _interval = std::clamp(_interval - _repeatFrequencyIncrement, shortestInterval, std::max(shortestInterval, _repeatFrequency));
        // Scheduled before the hold is told, so a listener that ends the press also cancels the
        // next repeat.
        RepeatAfter(TimeSpan::FromSeconds(_interval));
        _hold.OnNext(Ref<Key>(this));
    });
}

void Key::Strike() {
    // Drops the release still due from an earlier strike, which would otherwise cut this one
    // short. The key must then go up first, as OnPointerDown ignores a key that is down.
    _strike.Clear();
    OnPointerUp();
    OnPointerDown();
    Timer(strikeTime).Subscribe(_strike, [this] { OnPointerUp(); });
    _submit.OnNext(Ref<Key>(this));
}

void Key::ShowModifiers(int flags) {
    if (_lit) _lit->SetActive(flags & FlagOf(_ascii));
}

std::string KeyboardInputEvent::UnicodeCharacter() const { return Shift() || Caps() ? InCapitals(PressedCharacter) : PressedCharacter; }

void EmbeddedInGameKeyboard::UpdateModifiers(int code) {
    const int flag = FlagOf(code);
    // _stroke keeps the flags for the current key, even those dropped on the next line. Shift and
    // then "a" leaves Shift in _stroke but 0 in _modifiers, so only that letter is a capital.
    // Pressing a modifier twice switches it off again.
    _stroke = _modifiers ^= flag;
    if (!flag) _modifiers &= CapsFlag;  // all others are for one key
    for (const Ref<Key>& key : GetKeys()) key->ShowModifiers(_modifiers);
}

void DisplaySlot::ShowLetter(const std::string& letter) {
    _letter->SetValue(letter);
    _letter->Object()->SetActive(!letter.empty());
    _placeHolder->Object()->SetActive(letter.empty());
    if (_filled) _filled->SetActive(!letter.empty());
}

std::string RemoveLastCharacter(const std::string& word) {
    std::u32string letters = ToLetters(word);
    if (!letters.empty()) letters.pop_back();
    return FromLetters(letters);
}

bool IsAppendable(int code) { return code >= 28 && code <= 255; }

// Length is counted in letters, not bytes, and checked before appending: with a maximum of 3,
// "cat" comes back unchanged. A maximum of 0 lets nothing be added, while backspace works at any
// length.
std::string TextAfter(const KeyboardInputEvent& event, const std::string& text, std::size_t maxLength, bool latinOnly) {
    if (event.AsciiCode == BackspaceCode) return RemoveLastCharacter(text);
    const bool letter = latinOnly ? IsAppendable(event.AsciiCode) : event.AsciiCode >= 32 && event.AsciiCode != 127 && !FlagOf(event.AsciiCode);
    return letter && ToLetters(text).size() < maxLength ? text + event.UnicodeCharacter() : text;
}

}  // namespace Vandrel::Keyboards
