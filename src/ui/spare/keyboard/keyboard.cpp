/*
 * Builds the rows of keys, picks the key map for a language and passes the events of its keys on
 * as keyboard events. One map is current at a time; its keys are made when it is first shown and
 * only hidden afterwards. Typing on a real keyboard goes the same way, since it strikes the
 * matching key on the screen.
 */
#include "ui/spare/keyboard.h"

#include "engine/input.h"
#include "engine/scene.h"
#include "foundation/text.h"

namespace Vandrel::Keyboards {

namespace {
constexpr float rowDistance = 180, keyWidth = 97, keyGap = 15, narrowWidth = 88, narrowGap = 13;
constexpr std::size_t manyKeys = 11;  // in a row: narrow ones

std::string InCase(std::string text, int (*change)(int)) {
    // The cast matters: std::tolower and std::toupper are undefined for negative values, which a
    // plain char may hold.
    for (char& c : text) c = char(change(static_cast<unsigned char>(c)));
    return text;
}
}  // namespace

void KeyMap::Show(bool on) {
    if (on && !_root) MakeKeys();
    if (_root) _root->SetActive(on);
}

void KeyMap::MakeKeys() {
    _root = SceneObject::Create("Keys", Object());
    _root->StretchOverParent();
    float y = 0;
    for (std::size_t r = 0; r < _rows.size(); ++r, y -= rowDistance) {
        const std::u32string letters = ToLetters(_rows[r]);
        // Only the row's letters count here, so ten letters stay wide even with _before and _after
        // beside them.
        const bool narrow = letters.size() >= manyKeys, last = r + 1 == _rows.size();
        std::vector<Ref<SceneObject>> row;
        if (last && _before) row.push_back(Instantiate(_before, _root));
        for (const char32_t letter : letters) {
            const Ref<SceneObject> object = Instantiate(_key, _root);
            const std::string label = FromLetters({&letter, 1});
            object->SetName("Key" + label);
            object->SetSize({narrow ? narrowWidth : keyWidth, object->Size().y});
            const Ref<Key> key = object->Get<Key>();
            key->SetDisplayText(label);
            // The code is the letter's code point, which is what lets TypeOnMachine find the key
            // by the typed letter.
            key->SetAsciiCode(int(letter));
            row.push_back(object);
        }
        if (last && _after) row.push_back(Instantiate(_after, _root));
        const float gap = narrow ? narrowGap : keyGap;
        // Starting at minus one gap leaves gaps only between keys. Three keys of 97 with gaps of
        // 15 make 321, so x starts at -160.5 and the centres fall at -112, 0 and 112.
        float width = -gap;
        for (const Ref<SceneObject>& key : row) width += key->Size().x + gap;
        float x = -width / 2;
        for (const Ref<SceneObject>& key : row) {
            key->SetAnchors({0.5f, 1}, {0.5f, 1});
            key->SetPivot({0.5f, 1});
            key->SetAnchoredPosition({x + key->Size().x / 2, y});
            x += key->Size().x + gap;
            // Enable uses each entry unchecked, so the _before and _after templates need a Key as
            // well.
            _keys.push_back(key->Get<Key>());
        }
    }
}

void EmbeddedInGameKeyboard::Init(const std::string& language, const std::string& region) {
    if (!_keyMaps.empty()) SwapKeyMap(language, region);
}

void EmbeddedInGameKeyboard::SwapKeyMap(const std::string& language, const std::string& region) {
    const auto coded = [this](const std::string& code) {
        const auto found = std::find_if(_keyMaps.begin(), _keyMaps.end(), [&](const Ref<KeyMap>& map) { return map->Code() == code; });
        return found == _keyMaps.end() ? Ref<KeyMap>() : *found;
    };
    // "pt" with "br" looks for "ptBR" first, then for the language exactly as given. If neither
    // exists, map is empty and Enable leaves the keyboard without keys.
    Ref<KeyMap> map = coded(InCase(language, std::tolower) + InCase(region, std::toupper));
    if (!map) map = coded(language);
    if (!(map == _current)) Enable(map);
}

void EmbeddedInGameKeyboard::Enable(const Ref<KeyMap>& map) {
    if (_current) _current->Show(false);  // which ends a press, and tells it
    // Comes after the hiding, so that the release of a key still pressed gets through with its
    // modifiers.
    _keys.Clear();
    _modifiers = _stroke = 0;
    _current = map;
    if (!map) return;
    map->Show(true);
    for (const Ref<Key>& key : map->Keys()) {
        key->ShowModifiers(0);
        key->OnPressed().Subscribe(_keys, [this](const Ref<Key>& one) {
            // Must run before EventOf, which reads the _stroke set here. Releases, holds and
            // submits reuse it until the next press.
            UpdateModifiers(one->AsciiCode());
            _pressed.OnNext(EventOf(one));
        });
        key->OnReleased().Subscribe(_keys, [this](const Ref<Key>& one) { _released.OnNext(EventOf(one)); });
        key->OnSubmit().Subscribe(_keys, [this](const Ref<Key>& one) { _submit.OnNext(EventOf(one)); });
        key->OnHold().Subscribe(_keys, [this](const Ref<Key>& one) { _hold.OnNext(EventOf(one)); });
    }
}

KeyboardInputEvent EmbeddedInGameKeyboard::EventOf(const Ref<Key>& key) const { return {key, key->AsciiCode(), key->DisplayText(), _stroke}; }

std::vector<Ref<Key>> EmbeddedInGameKeyboard::GetKeys() const { return _current ? _current->Keys() : std::vector<Ref<Key>>(); }

Ref<Key> EmbeddedInGameKeyboard::GetKey(int code) const {
    // The first match in row order wins; without a current map the list is empty and so is the
    // result.
    for (const Ref<Key>& key : GetKeys())
        if (key->AsciiCode() == code) return key;
    return {};
}

void EmbeddedInGameKeyboard::OnEnabled() {
    Input::Shortcuts().Subscribe(_machine, [this](const std::string& text) { TypeOnMachine(text); });
    // Unqualified, Key would mean the key on the screen, not the engine's key codes.
    Input::FreeKeys().Subscribe(_machine, [this](Vandrel::Key pressed) {
        if (pressed != Vandrel::Key::Backspace) return;
        if (const Ref<Key> key = GetKey(BackspaceCode)) key->Strike();
    });
}

// The key with that very letter, else the one that it is an accented or small form of.
void EmbeddedInGameKeyboard::TypeOnMachine(const std::string& text) {
    for (const char32_t letter : ToLetters(text)) {
        // A typed "e" on a map with only "E" fails here and is found as a capital below. Listeners
        // get the label of the key struck, not the character typed.
        Ref<Key> key = GetKey(int(letter));
        const std::string typed = FromLetters({&letter, 1});
        if (!key) key = GetKey(int(ToLetters(InCapitals(typed)).front()));
        for (const Ref<Key>& one : GetKeys())
            if (!key && !one->DisplayText().empty() && EqualsIgnoringDiacritics(one->DisplayText(), typed)) key = one;
        if (key) key->Strike();
    }
}

}  // namespace Vandrel::Keyboards
