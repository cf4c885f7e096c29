#include "views/screen/home_racks.h"

#include "engine/application.h"
#include "engine/scene.h"

namespace Vandrel::Board {
namespace {

// Stage units.
constexpr float top = 262, lowest = 796;  // below it are the pawn and its tile
constexpr float ropes = 102;              // what can be seen of them above the first rack
constexpr float gap = 46;                 // between a rack and what hangs below it
constexpr float bay = 152, edges = 12;    // of the paper: with the space to the next bay, and the rest of its margins
constexpr float single = 172;             // a button without paper, with the pill that hangs out of it

constexpr float unfolding = 0.26f, folding = 0.2f;  // seconds
constexpr TimeSpan first = TimeSpan::FromSeconds(0.1), apart = TimeSpan::FromSeconds(0.06), hops = TimeSpan::FromSeconds(8);

}  // namespace

void HomeSlot::Ask(int level, const Ref<SceneObject>& workshop) {
    if (level < _level) return;
    if (!_button) {
        if (!_template) return;
        const Ref<SceneObject> made = Instantiate(_template, workshop);
        _button = made->Get<IHomeButton>();
        _bay = made->Get<Ui::IBay>();
        made->SetParent(Object(), Keep::LocalPlace);
    }
    _isAsked = true;
    _asked.Clear();
    _button->ShouldShow().OrLog().Subscribe(_asked, [this](bool wanted) { _wanted = wanted; });
}

void HomeSlot::Dismiss() {
    _asked.Clear();
    _isAsked = _wanted = false;
    if (_button) _button->Hide();
}

void HomeSlot::Unfold(float seconds) {
    const float before = _open;
    SetOpen(IsWanted() ? std::min(1.0f, _open + seconds / unfolding) : std::max(0.0f, _open - seconds / folding));
    if (before < 1 && _open == 1) _bay->Hop(2);
}

void HomeSlot::SetOpen(float open) {
    _open = open;
    Object()->SetActive(open > 0);
    Object()->SetScale({1, open});
}

bool HomeRack::Carries(const Ref<HomeSlot>& slot) const {
    return std::find(_slots.begin(), _slots.end(), slot) != _slots.end() || (_above && _above->Carries(slot));
}

float HomeRack::Length(bool settled) const {
    float sum = 0, most = 0;
    for (const Ref<HomeSlot>& slot : _slots) {
        const float open = settled ? slot->IsWanted() : slot->Open();
        sum += open, most = std::max(most, open);
    }
    return _paper ? sum * bay + most * edges : most * single;
}

float HomeRack::Top(bool settled) const {
    const float length = _above ? _above->Length(settled) : 0;
    return length > 0 ? _above->Top(settled) + length + gap * std::min(1.0f, length / bay) : top;
}
float HomeRack::Foot(bool settled) const { return Top(settled) + Length(settled); }

void HomeRack::Follow(bool mayHang, TimeSpan after, float seconds) {
    const auto any = [this](auto holds) { return std::any_of(_slots.begin(), _slots.end(), holds); };
    const bool folds = _hangs && any([](const Ref<HomeSlot>& slot) { return slot->IsFolding(); });
    Hang(mayHang && (folds || any([](const Ref<HomeSlot>& slot) { return slot->IsWanted(); })), after);
    for (const Ref<HomeSlot>& slot : _slots) {
        if (!Object()->ActiveSelf()) slot->Settle();
        else if (_hangs) slot->Unfold(seconds);
    }
    Place(seconds);
}

void HomeRack::Hang(bool hangs, TimeSpan after) {
    if (hangs == _hangs) return;
    _hangs = hangs;
    _moving.Clear();
    if (hangs) {
        Timer(after).Subscribe(_moving, [this] {
            if (Object()->ActiveSelf()) _animator->SetTrigger("drop");  // it was still on its way up
            else Object()->SetActive(true);
        });
    } else if (Object()->ActiveSelf()) {
        _animator->SetTrigger("pull");
        _animator->WaitPlayed("Pull").Subscribe(_moving, [this] { Object()->SetActive(false); });
    }
}

void HomeRack::TakeAway() {
    _hangs = false;
    _moving.Clear();
    Object()->SetActive(false);
}

void HomeRack::Place(float seconds) {
    // A rack that comes above it later pushes it down.
    const Vec2 now = Object()->AnchoredPosition();
    const float to = ropes - Top(false), step = Object()->ActiveSelf() ? seconds * bay / folding : bay * 10;
    Object()->SetAnchoredPosition({now.x, std::clamp(to, now.y - step, now.y + step)});
    float at = ropes;
    if (_paper) {
        _paper->SetSize({_paper->Size().x, Length(false)});
        at += edges / 2;
    }
    for (const Ref<HomeSlot>& slot : _slots) {
        slot->Object()->SetAnchoredPosition({0, -at});
        at += slot->Open() * bay;
    }
}

void HomeRacks::Show(int level) {
    for (const Ref<HomeSlot>& slot : _slots) slot->Ask(level, Object());
}
void HomeRacks::Hide() {
    for (const Ref<HomeSlot>& slot : _slots) slot->Dismiss();
}

void HomeRacks::OnEnabled() {
    Interval(hops).Subscribe(_shown, [this] { HopNext(); });
    if (_demoLevel > 0) Show(_demoLevel);
}

void HomeRacks::OnDisabled() {
    _shown.Clear();
    Hide();
    for (const Ref<HomeRack>& rack : _racks) rack->TakeAway();
}

void HomeRacks::OnUpdate() {
    MakeRoom();
    TimeSpan after = first;
    for (const Ref<HomeRack>& rack : _racks) {
        rack->Follow(_pawnInSight, after, Application::DeltaTime());
        after = after + apart;
    }
}

// The least important ones stay away where a column would reach the pawn.
void HomeRacks::MakeRoom() {
    const float cutOff = Object()->Parent()->Size().y * (1 - Object()->AnchorMax().y);  // at the top of the screen
    for (const Ref<HomeSlot>& slot : _slots) slot->GiveWay(false);
    for (auto slot = _slots.rbegin(); slot != _slots.rend(); ++slot)
        (*slot)->GiveWay(std::any_of(_racks.begin(), _racks.end(),
                                     [&](const Ref<HomeRack>& rack) { return rack->Carries(*slot) && cutOff + rack->Foot(true) > lowest; }));
}

// One at a time on the whole screen, those that are ready in turn.
void HomeRacks::HopNext() {
    for (std::size_t i = 1; i <= _slots.size(); ++i) {
        const std::size_t next = (_hopped + i) % _slots.size();
        if (_slots[next]->Open() < 1 || !_slots[next]->Object()->ActiveInScene() || !_slots[next]->Bay()->IsReady()) continue;
        _hopped = next;
        return _slots[next]->Bay()->Hop();
    }
}

}  // namespace Vandrel::Board
