#include "roulettes/views/category_feedback.h"

#include "foundation/impatience.h"
#include "foundation/numbers.h"
#include "trivia/category_look.h"
#include "ui/roulette_widget.h"

namespace Vandrel::Modes::Roulettes {

void CategoryFeedbackView::ShowResult(bool shown) {
    for (const Ref<SceneObject>& part : _result) part->SetActive(shown);
}

void CategoryFeedbackView::Reset() {
    ShowResult(false);
    _reSpinView->Hide();
    _categorySelectionPopup->Object()->SetActive(false);
}

Observable<RouletteSlot> CategoryFeedbackView::ShowCategorySelectionPopUp() {
    const Ref<CategorySelectionPopUp> popup = _categorySelectionPopup;
    return popup->OnTopicSelected().TakeOne().DoOnSubscribe([popup] { popup->Object()->SetActive(true); }).Do([popup] {
        popup->Object()->SetActive(false);
    });
}

void CategoryFeedbackView::Dress(RouletteSlot slot) {
    const auto category = Trivia::QuestionCategory(slot);
    const Trivia::CategoryLook& look = Trivia::LookOf(category);
    for (const Ref<SceneObject>& part : _result) Trivia::PaintCategory(part, category);
    _character->SetPicture({"art/" + std::string(look.Animal) + "-cheer"});
    _name->RefreshByPosition({Translation::Translate(look.Tid)});
    const std::size_t first = std::size_t(int(slot) - 1) * _props.size();
    for (std::size_t i = 0; i < _props.size(); ++i) _props[i]->SetPicture(_propPictures.at(first + i));
}

// The winner comes to stand in the light.
void CategoryFeedbackView::SettleWheel() {
    const auto wheel = _wheels->InChildren<Ui::Roulette::ISpinable>();
    if (!wheel) return;
    const int slots = wheel->Slots();
    const float middle = Ui::Roulette::WheelAngles::MiddleOf(Ui::Roulette::WheelAngles::SlotAt(wheel->Angle(), slots), slots);
    wheel->TurnTo(middle, TimeSpan::FromSeconds(0.4)).Subscribe(this);
}

Observable<Unit> CategoryFeedbackView::ShowCategoryFeedback(RouletteSlot slot) {
    return PlayedOrPressed(_parentAnimator, NameOf(slot)).DoOnSubscribe([this, slot] {
        Dress(slot);
        ShowResult(true);
        SettleWheel();
        _parentAnimator->SetTrigger(Lowered(NameOf(slot)));
    });
}

Observable<bool> CategoryFeedbackView::ShowReSpinCategory() {
    _parentAnimator->SetTrigger("respin");
    return _reSpinView->Show();
}

Observable<Unit> CategoryFeedbackView::ContinueFeedbackPopUp(RouletteSlot category) {
    _parentAnimator->SetTrigger("continue");
    const std::string name = NameOf(category);
    return Race(_parentAnimator->WaitPlayed(name + "Off"), _parentAnimator->WaitPlayed(name + "Feedback")).Do([view = _reSpinView] { view->Hide(); });
}

void CategoryFeedbackView::BackFeedbackPopUp(RouletteSlot slot) {
    _parentAnimator->SetTrigger("back");
    _parentAnimator->WaitPlayed(std::string(NameOf(slot)) + "Back").Subscribe(this, [this] { Reset(); });
}

}  // namespace Vandrel::Modes::Roulettes
