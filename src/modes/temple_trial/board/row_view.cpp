/*
 * Draws a row of sockets and plays the clips that go with each change to it. RowView sizes and
 * spaces its sockets for the length of the code, then hands each change to a CategorySlotView,
 * which stores it and repaints itself from its stored gem, hint, ground and result. Init has to
 * come before the rest, since the other methods work up to the length it sets. Clips run under
 * _playing, which Init empties, so a new row isn't disturbed by those of the old one.
 */
#include "temple_trial/board/row_view.h"

#include "engine/object.h"
#include "trivia/category_look.h"

namespace Vandrel::Modes::TempleTrial {
namespace {

constexpr float drawnStep = 150;               // for which a socket is drawn
// Indexed by the length minus 7; shorter codes use a factor of 1.
constexpr float narrower[] = {0.92f, 0.807f};  // of seven and eight
const TimeSpan betweenMarks = TimeSpan::FromMilliseconds(500);

const char* WordOf(GemResult result) {
    constexpr const char* words[] = {"right", "misplaced", "wrong", "unknown"};
    return words[int(result)];
}

}  // namespace

void ShowPicture(const Ref<Image>& image, const std::string& picture) {
    image->SetPicture({picture});
    image->Object()->SetActive(!picture.empty());
}

void CategorySlotView::Clear() {
    // First of all, so that an "Out" clip still running can't end later and empty the slot again.
    _leaving.Clear();
    _gem = _hint = QuestionCategory::None;
    _ground = Ground::Rest;
    _result = Nothing;
    Paint();
}

void CategorySlotView::SetSlot(QuestionCategory gem) {
    _leaving.Clear();
    _gem = gem;
    Paint();
}

void CategorySlotView::Remove() {
    // The gem stays painted until the clip has ended. SetSlot must come before the next clip is
    // subscribed, because it clears _leaving and would end that clip too. A known hint comes back
    // as an outline.
    _clips->Play("Out").Subscribe(_leaving, [this] {
        SetSlot(QuestionCategory::None);
        if (_hint != QuestionCategory::None) _clips->Play("Hint").Subscribe(_leaving);
        else _clips->Play("Rest").Subscribe(_leaving);
    });
}

void CategorySlotView::Paint() {
    constexpr const char* grounds[] = {"", "-row", "-now", "-right"};
    // A result outranks the ground: once the gem is judged, Now or Row no longer shows.
    _hole->SetPicture({"art/temple-socket" + (_result ? std::string("-") + WordOf(*_result) : std::string(grounds[int(_ground)]))});
    const QuestionCategory shown = _gem != QuestionCategory::None ? _gem : _hint;
    std::string gem;
    if (shown != QuestionCategory::None) {
        const char* look = shown != _gem ? "-hint" : _result == GemResult::Wrong ? "-dull" : "";
        gem = std::string("art/temple-gem-") + Trivia::LookOf(shown).Colour + look;
    }
    ShowPicture(_gemImage, gem);
    ShowPicture(_mark, _result ? std::string("art/temple-mark-") + WordOf(*_result) : "");
}

void RowView::Init(int codeLength) {
    _playing.Clear();
    _length = std::min(codeLength, int(_slots.size()));
    // With eight sockets and a step of 150 the part is 0.807, so neighbours stand 121.05 apart and
    // the first lies at -3.5 times that, about -423.7. The row stays centred on 0.
    const float part = (_length < 7 ? 1 : narrower[_length - 7]) * _step / drawnStep;
    for (int i = 0; i < int(_slots.size()); ++i) {
        const Ref<SceneObject> slot = _slots[std::size_t(i)]->Object();
        slot->SetActive(i < _length);
        slot->SetScale({part, part});
        slot->SetAnchoredPosition({(float(i) - float(_length - 1) / 2) * drawnStep * part, slot->AnchoredPosition().y});
        _slots[std::size_t(i)]->Clear();
        _slots[std::size_t(i)]->Play("Rest").Subscribe(_playing);
    }
}

void RowView::ShowRow(const Row& gems) {
    Init(int(gems.size()));
    for (int i = 0; i < _length; ++i) {
        _slots[std::size_t(i)]->SetSlot(gems[std::size_t(i)]);
        if (_right) _slots[std::size_t(i)]->SetGround(CategorySlotView::Ground::Right);
    }
}

// An index outside the row, as when it is full, leaves all its sockets on Row and none on Now.
void RowView::SetRowSelected(int next) {
    for (int i = 0; i < _length; ++i) _slots[std::size_t(i)]->SetGround(i == next ? CategorySlotView::Ground::Now : CategorySlotView::Ground::Row);
}

void RowView::Unselected() {
    for (const Ref<CategorySlotView>& slot : _slots) slot->SetGround(CategorySlotView::Ground::Rest);
}

void RowView::SetSlotAt(int index, QuestionCategory gem) {
    _slots.at(std::size_t(index))->SetSlot(gem);
    _slots[std::size_t(index)]->Play("Place").Subscribe(_playing);
}

void RowView::ClearSlotAt(int index) { _slots.at(std::size_t(index))->Remove(); }

void RowView::RevealCategory(int index, QuestionCategory gem) {
    _slots.at(std::size_t(index))->SetPlaceHolder(gem);
    _slots[std::size_t(index)]->Play("Hint").Subscribe(_playing);
}

// Names eight sockets whatever the length; PlayAll skips those past the end, and a delay of 0
// starts them together.
void RowView::Shake() { PlayAll({0, 1, 2, 3, 4, 5, 6, 7}, "Shake", 0).Subscribe(_playing); }

Observable<Unit> RowView::ShowCodeResult(const std::vector<GemResult>& result, std::function<void(GemResult)> onGem) {
    // Shared by the timer's steps and the clean-up at the end, so both know how many results are
    // already shown.
    const auto shown = std::make_shared<int>(0);
    const auto next = [this, result, shown] {
        const Ref<CategorySlotView>& slot = _slots.at(std::size_t(*shown));
        slot->SetResult(result.at(std::size_t((*shown)++)));
        return slot;
    };
    for (int i = 0; i < _length; ++i) _slots[std::size_t(i)]->Play("Rest").Subscribe(_playing);  // back from their questions
    // Three results are stamped at 0, 500 and 1000 ms, and the one item follows at 1500 ms.
    return Timer(TimeSpan::Zero(), betweenMarks)
        .Take(std::int64_t(result.size()))
        .Do([this, next, result, shown, onGem = std::move(onGem)] {
            // Read before next(), which moves the counter on.
            const GemResult gem = result[std::size_t(*shown)];
            next()->Play("Stamp").Subscribe(_playing);
            onGem(gem);
        })
        .AsUnit()
        .TakeLast()
        .Delay(betweenMarks)
        .BoundTo(*this)
        .Finally([self = Ref<RowView>(this), next, shown, count = int(result.size())] {
            while (self && *shown < count) next();
        });
}

Observable<Unit> RowView::MarkAsAway(const std::vector<int>& slots) { return PlayAll(slots, "Away", 0.03); }

Observable<Unit> RowView::MarkAsWin() {
    std::vector<int> all;
    for (int i = 0; i < _length; ++i) {
        _slots[std::size_t(i)]->SetGround(CategorySlotView::Ground::Right);
        all.push_back(i);
    }
    return PlayAll(all, "Win", 0.08);
}

// One item when all have ended.
Observable<Unit> RowView::PlayAll(const std::vector<int>& slots, const char* clip, double each) {
    std::vector<Observable<Unit>> all;
    for (const int i : slots)
        if (i < _length)
            all.push_back(Timer(TimeSpan::FromSeconds(each * double(all.size()))).SelectMany([slot = _slots[std::size_t(i)], clip] {
                return slot->Play(clip);
            }));
    return WhenAllEnded(all).BoundTo(*this);
}

}  // namespace Vandrel::Modes::TempleTrial
