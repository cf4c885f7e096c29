#include "spare/keyboard/displays.h"

#include "foundation/text.h"
#include "streams/scheduler.h"

namespace Vandrel::Keyboards {

namespace {
const TimeSpan blink = TimeSpan::FromSeconds(1);

std::string LetterAt(const std::u32string& letters, std::size_t i) { return i < letters.size() ? FromLetters({&letters[i], 1}) : ""; }
}  // namespace

void EmbeddedInGameKeyboardTmProDisplay::Init(int maxWordLength) {
    _maxWordLength = maxWordLength;
    _typing.Clear();
    const auto type = [this](const KeyboardInputEvent& event) { Set(TextAfter(event, Text(), std::size_t(_maxWordLength))); };
    _keyboard->OnPressed().Subscribe(_typing, type);
    _keyboard->OnHold().Subscribe(_typing, type);
    _focusButton->Clicked().Subscribe(_typing, [this] { ShowText(true); });
    _begun = true;
    if (ActiveAndEnabled()) OnEnabled();
}

void EmbeddedInGameKeyboardTmProDisplay::SetText(const std::string& text) {
    _text->SetValue(text);
    _caret->SetAnchoredPosition({_caretStart.x + (text.empty() ? 0 : _text->Preferred(0).x), _caretStart.y});
}

void EmbeddedInGameKeyboardTmProDisplay::OnEnabled() {
    _blinking.Clear();
    if (_begun) Timer(blink, blink).Subscribe(_blinking, [this] { _caret->SetActive(!_caret->ActiveSelf()); });
}

void EmbeddedInGameKeyboardTmProDisplay::Set(const std::string& word) {
    SetText(word);
    ShowText(!word.empty());
}

void EmbeddedInGameKeyboardTmProDisplay::ShowText(bool on) {
    _text->Object()->SetActive(on);
    _placeHolder->SetActive(!on);
}

void EmbeddedInGameKeyboardTmProDisplayPerLetter::Init(int maxLetters) {
    if (maxLetters < 0 || std::size_t(maxLetters) > _displaySlots.size()) throw std::invalid_argument("more letters than boxes");
    _maxLength = maxLetters;
    for (std::size_t i = 0; i < _displaySlots.size(); ++i) _displaySlots[i]->Object()->SetActive(i < std::size_t(maxLetters));
    _typing.Clear();
    const auto type = [this](const KeyboardInputEvent& event) { SetText(TextAfter(event, Text(), std::size_t(_maxLength))); };
    _keyboard->OnPressed().Subscribe(_typing, [this, type](const KeyboardInputEvent& event) {
        type(event);
        _letterChanged.OnNext({});
    });
    _keyboard->OnHold().Subscribe(_typing, type);
}

std::string EmbeddedInGameKeyboardTmProDisplayPerLetter::Text() const {
    std::string text;
    for (const Ref<DisplaySlot>& slot : _displaySlots) text += slot->Letter();
    return text;
}
void EmbeddedInGameKeyboardTmProDisplayPerLetter::SetText(const std::string& text) {
    const std::u32string letters = ToLetters(text);
    for (std::size_t i = 0; i < _displaySlots.size(); ++i) _displaySlots[i]->ShowLetter(LetterAt(letters, i));
}
std::string EmbeddedInGameKeyboardTmProDisplayPerLetter::PlaceHolder() const {
    std::string text;
    for (const Ref<DisplaySlot>& slot : _displaySlots) text += slot->PlaceHolder();
    return text;
}
void EmbeddedInGameKeyboardTmProDisplayPerLetter::SetPlaceHolder(const std::string& text) {
    const std::u32string letters = ToLetters(text);
    for (std::size_t i = 0; i < _displaySlots.size(); ++i) _displaySlots[i]->SetPlaceHolder(LetterAt(letters, i));
}

void SelectableKeyboardDisplay::Select() {
    if (_selected) return;
    _selected = true;
    const auto type = [this](const KeyboardInputEvent& event) {
        SetText(TextAfter(event, Text(), _maxWordLength > 0 ? std::size_t(_maxWordLength) : std::string::npos, true));
    };
    _keyboard->OnPressed().Subscribe(_typing, type);
    _keyboard->OnHold().Subscribe(_typing, type);
    ShowWhatIsThere();
    _selectedChanged.OnNext(Ref<SelectableKeyboardDisplay>(this));
}

void SelectableKeyboardDisplay::Deselect() {
    if (!_selected) return;
    _selected = false;
    _typing.Clear();
    ShowWhatIsThere();
    _selectedChanged.OnNext(Ref<SelectableKeyboardDisplay>(this));
}

void SelectableKeyboardDisplay::SetText(const std::string& text) {
    const bool changed = text != Text();
    _text->SetValue(text);
    ShowWhatIsThere();
    if (changed) _textChanged.OnNext(Ref<SelectableKeyboardDisplay>(this));
}

void SelectableKeyboardDisplay::ShowWhatIsThere() {
    _text->Object()->SetActive(!Text().empty());
    _placeHolder->Object()->SetActive(Text().empty());
}

}  // namespace Vandrel::Keyboards
