#include "roulettes/views/popups.h"

#include "foundation/animator_extensions.h"

namespace Vandrel::Modes::Roulettes {

void ReadField(RouletteSlot& to, const std::string& word, const FieldSource&) {
    for (int i = 0; i <= int(RouletteSlot::Entertainment); ++i) {
        if (word == NameOf(RouletteSlot(i))) {
            to = RouletteSlot(i);
            return;
        }
    }
    throw std::runtime_error("'" + word + "' is no slot of the wheel");
}

Observable<bool> ReSpinView::Show() {
    Object()->SetActive(true);
    return Merge(_continueButton->Clicked().Select([] { return false; }), _reSpinButton->Clicked().Select([] { return true; })).TakeOne();
}

void ConfirmationPopUpView::SetupAndShow(std::function<void()> caseYes, std::function<void()> caseNo) {
    _showing.Clear();
    Object()->SetActive(true);
    const auto no = Merge(_denyButton->Clicked(), _closeButton->Clicked()).Select([] { return false; });
    Merge(_confirmButton->Clicked().Select([] { return true; }), no)
        .TakeOne()
        .SelectMany([animator = _animator](bool yes) { return SetTriggerAndAwaitCompletion(animator, "hide", "Hide").Select([yes] { return yes; }); })
        .Subscribe(_showing, [object = Object(), caseYes = std::move(caseYes), caseNo = std::move(caseNo)](bool yes) {
            object->SetActive(false);
            yes ? caseYes() : caseNo();
        });
}

Observable<RouletteSlot> TopicButton::OnSelected() {
    return _button->Clicked().Select([slot = _slot] { return slot; }).DoOnSubscribe([image = _selectedImage] { image->SetActive(false); });
}

Observable<RouletteSlot> CategorySelectionPopUp::OnTopicSelected() {
    std::vector<Observable<RouletteSlot>> picks;
    for (const Ref<TopicButton>& topic : _topics) picks.push_back(topic->OnSelected());
    const auto picked = std::make_shared<RouletteSlot>();
    const auto picking = Merge(picks).Do([picked, topics = _topics, play = _play](RouletteSlot slot) {
        *picked = slot;
        for (const Ref<TopicButton>& topic : topics) topic->ShowSelectedState(topic->Slot() == slot);
        play->SetInteractable(true);
    });
    return Merge(picking.Where([] { return false; }), _play->Clicked().Select([picked] { return *picked; })).DoOnSubscribe([play = _play] {
        play->SetInteractable(false);
    });
}

}  // namespace Vandrel::Modes::Roulettes
