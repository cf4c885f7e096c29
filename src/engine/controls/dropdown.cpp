#include "engine/dropdown.h"

#include "controls/hands.h"
#include "engine/back_behaviour.h"
#include "engine/button.h"
#include "engine/graphics.h"
#include "engine/scene.h"
#include "streams/subject.h"

namespace Vandrel {

struct Dropdown::State {
    Subject<int> changed;
    Ref<Text> label;
    Ref<SceneObject> list, row;
    std::vector<std::string> options;
    std::vector<Ref<SceneObject>> rows;
    int selected = 0;
};

Dropdown::Dropdown() : _state(new State) {
    State& s = *_state;
    s.label = Field("label", &s.label, Ref<Text>());
    s.list = Field("list", &s.list);
    s.row = Field("row", &s.row);
    s.options = Field("options", &s.options, std::vector<std::string>());
}
Dropdown::~Dropdown() = default;

Observable<int> Dropdown::Changed() const { return _state->changed; }
int Dropdown::Selected() const { return _state->selected; }

void Dropdown::OnCreated() {
    _state->row->SetActive(false);
    _state->list->SetActive(false);
    _state->list->GetOrAdd<BackBehaviour>()->CloseWhenBackButton([this] { return Close(), true; });
    // A press anywhere else closes it.
    Input::Presses().Subscribe(Ref<Dropdown>(this), [this](Vec2 at) {
        if (!_state->list || !_state->list->ActiveSelf()) return;
        for (Ref<SceneObject> o = Input::TakerAt(at); o; o = o->Parent())
            if (o == _state->list || o == Object()) return;
        Close();
    });
    ShowLabel();
}
void Dropdown::OnDisabled() { Close(); }

void Dropdown::Select(int index) {
    State& s = *_state;
    index = std::clamp(index, 0, std::max(0, int(s.options.size()) - 1));
    if (index == s.selected) return;
    s.selected = index;
    ShowLabel();
    s.changed.OnNext(index);
}

const std::string& Dropdown::SelectedText() const {
    static const std::string none;
    return std::size_t(_state->selected) < _state->options.size() ? _state->options[_state->selected] : none;
}

void Dropdown::SetOptions(std::vector<std::string> options) {
    State& s = *_state;
    const std::string before = SelectedText();
    s.options = std::move(options);
    const auto kept = std::find(s.options.begin(), s.options.end(), before);
    const int selected = kept == s.options.end() ? 0 : int(kept - s.options.begin());
    const bool isAnother = !before.empty() && kept == s.options.end();
    s.selected = selected;
    Close();
    ShowLabel();
    if (isAnother) s.changed.OnNext(selected);
}

void Dropdown::ShowLabel() {
    if (_state->label) _state->label->SetValue(SelectedText());
}

void Dropdown::PointerClicked(const Pointer&) {
    if (_state->list->ActiveSelf()) return Close();
    Open();
}

void Dropdown::Open() {
    State& s = *_state;
    for (int i = 0; i < int(s.options.size()); ++i) {
        const Ref<SceneObject> row = Instantiate(s.row, s.row->Parent());
        s.rows.push_back(row);
        row->SetActive(true);
        if (const Ref<Text> text = row->InChildren<Text>(true)) text->SetValue(s.options[i]);
        row->GetOrAdd<Button>()->Clicked().Subscribe(row->Get<Button>(), [self = Ref<Dropdown>(this), i](Unit) {
            if (!self) return;
            self->Close();
            self->Select(i);
        });
    }
    s.list->SetActive(true);
    s.list->RebuildLayout();
    // Without room below it opens upwards.
    if (s.list->WorldCorners()[0].y >= -5) return;
    const Vec2 low = s.list->AnchorMin(), high = s.list->AnchorMax(), pivot = s.list->Pivot();
    s.list->SetAnchors({low.x, 1 - high.y}, {high.x, 1 - low.y});
    s.list->SetPivot({pivot.x, 1 - pivot.y});
    s.list->SetAnchoredPosition(s.list->AnchoredPosition() * Vec2{1, -1});
}

void Dropdown::Close() {
    for (const Ref<SceneObject>& row : std::exchange(_state->rows, {}))
        if (row) row->Destroy();
    if (_state->list) _state->list->SetActive(false);
}

}  // namespace Vandrel
