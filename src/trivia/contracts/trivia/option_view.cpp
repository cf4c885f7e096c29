/*
 * Runs one answer button through its states, from open to right, wrong, gone or at rest. Show is
 * where a state becomes visible: it picks face and mark, repaints them in the category's colour
 * and sets the widths, while the callers add their animations. Options are reused, so
 * ResetAnimationState must undo the last question before Enable has any effect on an option that
 * left the open state.
 */
#include "trivia/option_view.h"

#include "engine/application.h"
#include "engine/input.h"
#include "engine/object.h"
#include "foundation/impatience.h"
#include "texts/translator.h"

namespace Vandrel::Trivia {
namespace {

constexpr TimeSpan BombFlies = TimeSpan::FromSeconds(0.35);  // as the option's animator shows it

// The number is appended to the key, as in "answer_correct_00" and 7 giving "answer_correct_007";
// a count above 9 would break that pattern of three digits.
std::string OneOf(const char* key, int count) { return Translation::Translate(key + std::to_string(Random::Between(1, count + 1))); }

}  // namespace

std::string Praise() { return OneOf("answer_correct_00", 9); }
std::string Consolation() { return OneOf("answer_incorrect_00", 4); }

void QuestionOptionView::Setup(int index, std::function<void(int)> onPressed) {
    // Drops the earlier subscription, else a reused option would report each press twice.
    _pressed.Clear();
    _button->Clicked().Subscribe(_pressed, [index, onPressed] { onPressed(index); });
}

void QuestionOptionView::Paint(QuestionCategory category) {
    // Kept because Show has to paint again with it.
    _category = category;
    PaintCategory(Object(), category);
}

void QuestionOptionView::SetText(const std::string& text) { _label->SetValue(text); }
void QuestionOptionView::SetVisible(bool visible) { Object()->SetActive(visible); }
void QuestionOptionView::Enable() { _button->SetInteractable(_state == State::Open); }
void QuestionOptionView::Disable() { _button->SetInteractable(false); }

void QuestionOptionView::Show(State state, const char* mark) {
    // Indexed by State, so both must keep the same order.
    static constexpr const char* Faces[] = {"Open", "Right", "Wrong", "Gone", "Rest"};
    _state = state;
    _face->Show(Faces[int(state)]);
    _mark->Show(mark);
    _joy->SetActive(state == State::Right);
    _shiver->SetActive(state == State::Wrong && !_compact);
    // Comes after the switch, since a face shown for the first time brings its template's colours.
    PaintCategory(Object(), _category);
    Arrange();
}

// At rest it is narrower, and its answer keeps its lines.
void QuestionOptionView::Arrange() {
    const auto place = [](const Ref<SceneObject>& object, float left, float right) {
        object->SetOffsets({left, object->OffsetMin().y}, {-right, object->OffsetMax().y});
    };
    // With 26 for `_narrower`, a wide option at rest moves its face in by 26 and its label's
    // margin falls from 164 to 138, so the two still add up to 164. A compact one uses 6.5.
    const float inset = _state != State::Rest ? 0 : _compact ? _narrower * 0.25f : _narrower;
    place(_face->Object(), inset, inset);
    place(_label->Object(), (_compact ? 138 : 164) - inset, (_compact ? 20 : 164) - inset);
}

void QuestionOptionView::ShowCorrect(bool chosen) {
    Show(State::Right, "Tick");
    _stars->SetActive(chosen);
    _animator->SetBool("correct", true);
}

void QuestionOptionView::ShowIncorrect() {
    Show(State::Wrong, "Cross");
    _animator->SetBool("incorrect", true);
}

void QuestionOptionView::Rest() {
    if (_state == State::Open) Show(State::Rest, "Rest");
}

void QuestionOptionView::Discard(TimeSpan after) {
    Disable();
    // Set at once, not when the timers end, so that Enable and Rest leave the option alone while
    // the bomb is on its way. With `after` at 0.5 s the face changes after 0.85 s.
    _state = State::Gone;
    Timer(after).Do([this] { _animator->SetBool("bomb", true); }).ContinueWith(Timer(BombFlies)).Subscribe(_discarding, [this] {
        Show(State::Gone, "None");
    });
}

Observable<Unit> QuestionOptionView::Enchant() {
    // Deferred, so the sparks start on subscription and not when Enchant is called.
    return Observable<Unit>::Defer([this] {
               _animator->SetTrigger("magic");
               return PlayedOrPressed(_animator, "Enchanted");
           })
        .BoundTo(*this);
}

void QuestionOptionView::ResetAnimationState() {
    // Stops a discard still under way, which would otherwise take away an answer of the next
    // question.
    _discarding.Clear();
    if (Object()->ActiveInScene())  // else its animator begins anew by itself
        for (const char* told : {"bomb", "correct", "incorrect"}) _animator->SetBool(told, false);
    Show(State::Open, "Open");
}

void QuestionOptionView::SetCompact(bool compact) {
    _compact = compact;
    _label->SetSize(compact ? 48 : 60);
    Arrange();
}

void PressByKey(const std::vector<Ref<QuestionOptionView>>& options, const std::string& typed) {
    const char key = typed.size() == 1 ? typed[0] : ' ';
    // "1", "a" and "A" all give 0. Empty or longer input counts as a space, which gives a negative
    // index and is refused below.
    const int index = key >= 'a' ? key - 'a' : key >= 'A' ? key - 'A' : key - '1';
    if (index < 0 || index >= int(options.size())) return;
    const Ref<SceneObject> button = options[std::size_t(index)]->Tappable();
    // Clicks only if a touch at that place would reach the button, so anything lying over it
    // blocks the key too.
    if (button->ActiveInScene() && Input::TakerAt(button->WorldPosition()) == button) button->Get<Button>()->Click();
}

// Wraps the text shown now, so it has to follow SetText.
void QuestionOptionView::SetCheatCorrectLabel() { SetText("> " + _label->Value() + " <"); }

}  // namespace Vandrel::Trivia
