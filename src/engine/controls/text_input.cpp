#include "engine/text_input.h"

#include "controls/caret.h"
#include "controls/hands.h"
#include "engine/object.h"
#include "streams/scheduler.h"
#include "streams/subject.h"

namespace Vandrel {

struct TextInput::State {
    Subject<std::string> changed, ended, submitted;
    Ref<Text> text;
    Ref<SceneObject> hint;
    Ref<Caret> caret;
    std::string value;
    std::size_t at = 0;     // the caret, in bytes
    bool selected = false;  // all before the caret, which is at the end: what comes next replaces it
    bool hidden = false;
    int limit = 0;
    Sprite normal, focused;  // faces of the field
    bool centred = false;
    std::size_t from = 0;  // what is too long for its place is shown from this byte on
    TimeSpan moved;        // the caret blinks from here on

    std::size_t Start() const { return selected ? 0 : at; }
    std::string Shown() const;
    float WidthOf(const std::string& part);
    float CaretPlace(std::size_t at);
};

namespace {

constexpr int MostCharacters = 1000;  // where the field has no limit: a whole clipboard would take minutes to lay out

char32_t CodeAt(const std::string& text, std::size_t at, std::size_t& length) {
    const auto byte = [&](std::size_t i) { return i < text.size() ? static_cast<unsigned char>(text[i]) : 0u; };
    const unsigned first = byte(at);
    length = first < 0xC0 ? 1 : first < 0xE0 ? 2 : first < 0xF0 ? 3 : 4;
    length = std::min(length, text.size() - at);
    if (length == 1) return first;
    char32_t code = first & (0x7Fu >> length);
    for (std::size_t i = 1; i < length; ++i) code = code << 6 | (byte(at + i) & 0x3Fu);
    return code;
}

// What belongs to the character before it: accents, skin tones, variants of emoji.
bool Joins(char32_t c) { return (c >= 0x300 && c < 0x370) || (c >= 0xFE00 && c <= 0xFE0F) || (c >= 0x1F3FB && c <= 0x1F3FF) || c == 0x200D; }

// The end of the character that begins here, as a person sees it.
std::size_t After(const std::string& text, std::size_t at) {
    if (at >= text.size()) return text.size();
    std::size_t length = 0;
    char32_t before = CodeAt(text, at, length);
    for (at += length; at < text.size(); at += length) {
        const char32_t code = CodeAt(text, at, length);
        if (!Joins(code) && before != 0x200D) break;
        before = code;
    }
    return at;
}

std::size_t Before(const std::string& text, std::size_t at) {
    std::size_t start = 0;
    for (std::size_t next = After(text, 0); next < at; next = After(text, next)) start = next;
    return start;
}

int Characters(const std::string& text) {
    int count = 0;
    for (std::size_t at = 0; at < text.size(); at = After(text, at)) ++count;
    return count;
}

std::string Dots(int count) {
    std::string dots;
    while (count-- > 0) dots += "\u2022";
    return dots;
}

}  // namespace

void Caret::Build(Mesh& mesh) {
    const Vec2 size = Object()->Size(), low = -(size * Object()->Pivot()), high = low + size;
    mesh.AddQuad({MeshCorner{low, Tint()}, {{low.x, high.y}, Tint()}, {high, Tint()}, {{high.x, low.y}, Tint()}});
}

std::string TextInput::State::Shown() const { return hidden ? Dots(Characters(value)) : value; }

// The bar at the end keeps spaces from being trimmed.
float TextInput::State::WidthOf(const std::string& part) {
    text->SetValue(part + "|");
    const float whole = text->Preferred(0).x;
    text->SetValue("|");
    return whole - text->Preferred(0).x;
}

// From the text's pivot.
float TextInput::State::CaretPlace(std::size_t to) {
    const std::string shown = Shown();
    if (hidden) to = Dots(Characters(value.substr(0, to))).size();
    const float before = WidthOf(shown.substr(from, std::max(to, from) - from)), all = WidthOf(shown.substr(from));
    const float wide = text->Object()->Size().x, start = -wide * text->Object()->Pivot().x;
    text->SetValue(shown.substr(from));
    return start + before + std::max(0.0f, wide - all) * (centred ? 0.5f : 0);
}

TextInput::TextInput() : _state(new State) {
    State& s = *_state;
    s.text = Field("text", &s.text, Ref<Text>());
    s.hint = Field("hint", &s.hint, Ref<SceneObject>());
    s.hidden = Field("hidden", &s.hidden, false);
    s.limit = Field("limit", &s.limit, 0);
    s.centred = Field("centred", &s.centred, false);
    s.focused = Field("focused", &s.focused, Sprite());
}
TextInput::~TextInput() = default;

void TextInput::OnCreated() {
    State& s = *_state;
    if (!s.text) s.text = Object()->InChildren<Text>(true);
    if (!s.text) throw std::runtime_error("a text input needs a text");
    if (s.value.empty()) s.value = s.text->Value();
    s.text->SetAlign(s.centred ? Text::Align::Centre : Text::Align::Left);
    s.at = s.value.size();
    ShowValue();
}
void TextInput::OnDisabled() {
    if (Focused()) Hands::The().Focus({});
}

const std::string& TextInput::Value() const { return _state->value; }
Observable<std::string> TextInput::Changed() const { return _state->changed; }
Observable<std::string> TextInput::Ended() const { return _state->ended; }
Observable<std::string> TextInput::Submitted() const { return _state->submitted; }

void TextInput::SetValue(const std::string& text) {
    if (text == _state->value) return;
    SetQuietly(text);
    _state->changed.OnNext(text);
}
void TextInput::SetQuietly(const std::string& text) {
    _state->value = text;
    _state->at = text.size();
    ShowValue();
}

void TextInput::Focus() {
    if (ActiveAndEnabled()) Hands::The().Focus(Ref<TextInput>(this));
}
bool TextInput::Focused() const { return Hands::The().Focused().Peek() == this; }

void TextInput::FocusChanged(bool focused) {
    if (const Ref<Image> face = Object()->Get<Image>(); face && _state->focused) {
        if (focused) _state->normal = face->Picture();
        face->SetPicture(focused ? _state->focused : _state->normal);
    }
    ShowValue();
    if (!focused) _state->ended.OnNext(std::string(_state->value));
}

void TextInput::PointerClicked(const Pointer& at) {
    State& s = *_state;
    Focus();
    if (!s.text) return;
    // The gap between characters that is nearest to the finger.
    const float x = s.text->Object()->WorldToLocal(at.position).x;
    float nearest = 1e9f;
    for (std::size_t i = s.hidden ? 0 : s.from;; i = After(s.value, i)) {
        const float far = std::abs(s.CaretPlace(i) - x);
        if (far < nearest) {
            nearest = far;
            s.at = i;
        }
        if (far > nearest || i >= s.value.size()) break;
    }
    ShowValue();
}

void TextInput::Insert(const std::string& typed) {
    State& s = *_state;
    std::string text;
    for (char c : typed)
        if (static_cast<unsigned char>(c) >= ' ' && c != 127) text += c;
    const std::string before = s.value.substr(0, s.Start()), after = s.value.substr(s.at);
    std::size_t end = 0;
    for (int room = (s.limit > 0 ? s.limit : MostCharacters) - Characters(before + after); room > 0 && end < text.size(); --room)
        end = After(text, end);
    text.resize(end);
    if (!text.empty()) Edit(before + text + after, before.size() + text.size());
}

void TextInput::Press(Key key) {
    State& s = *_state;
    const std::size_t before = s.selected ? 0 : Before(s.value, s.at), after = After(s.value, s.at);
    switch (key) {
        case Key::Left: return Edit(s.value, before);
        case Key::Right: return Edit(s.value, after);
        case Key::Home: return Edit(s.value, 0);
        case Key::End: return Edit(s.value, s.value.size());
        case Key::Backspace: return Edit(s.value.substr(0, before) + s.value.substr(s.at), before);
        case Key::Delete: return Edit(s.value.substr(0, s.Start()) + s.value.substr(after), s.Start());
        case Key::SelectAll: s.at = s.value.size(); return ShowValue(true);
        case Key::Enter: Hands::The().Focus({}); return s.submitted.OnNext(std::string(s.value));
        default: return;
    }
}

void TextInput::Edit(std::string text, std::size_t caret) {
    State& s = *_state;
    s.at = caret;
    const bool differs = text != s.value;
    s.value = std::move(text);
    ShowValue();
    if (differs) s.changed.OnNext(std::string(s.value));
}

void TextInput::ShowValue(bool selected) {
    State& s = *_state;
    s.selected = selected && !s.value.empty();
    if (!s.text) return;
    s.moved = Clock::Now();
    if (s.hint) s.hint->SetActive(s.value.empty());
    s.from = 0;
    if (!Focused()) {
        s.text->SetValue(s.Shown());
        if (s.caret) s.caret->Object()->SetActive(false);
        return;
    }
    const Ref<SceneObject> on = s.text->Object();
    const Vec2 size = on->Size(), low = -(size * on->Pivot());
    const auto isBeyond = [&](std::size_t from) {
        s.from = from;
        return s.CaretPlace(s.at) > low.x + size.x;
    };
    if (isBeyond(0)) {
        const std::string shown = s.Shown();
        std::vector<std::size_t> starts;
        for (std::size_t i = 0; i < shown.size(); i = After(shown, i)) starts.push_back(i);
        const auto first = std::partition_point(starts.begin(), starts.end(), isBeyond);
        s.from = first == starts.end() ? shown.size() : *first;
    }
    const float place = s.CaretPlace(s.at);
    if (!s.caret) {
        const Ref<SceneObject> object = SceneObject::Create("Caret", on);
        s.caret = object->Add<Caret>();
        s.caret->SetCatchesInput(false);
        s.caret->SetTint(s.text->TextColour());
    }
    const float wide = s.selected ? place - s.CaretPlace(0) : 5;
    s.caret->Object()->SetActive(true);
    s.caret->Object()->SetSize({wide, size.y * 0.7f});
    s.caret->Object()->SetLocalPosition({s.selected ? place - wide / 2 : place, low.y + size.y / 2});
}

void TextInput::OnUpdate() {
    State& s = *_state;
    if (!s.caret || !Focused()) return;
    const bool lit = (Clock::Now() - s.moved).Ticks() / (TimeSpan::TicksPerSecond / 2) % 2 == 0;
    s.caret->SetAlpha(s.selected ? 0.3f : lit ? 1 : 0);
}

}  // namespace Vandrel
