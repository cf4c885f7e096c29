#pragma once

#include "engine/animator.h"
#include "engine/button.h"
#include "modes/roulette.h"

namespace Vandrel::Modes::Roulettes {

void ReadField(RouletteSlot& to, const std::string& word, const FieldSource&);

// "Spin again" for a video, or go on.
class ReSpinView final : public Component {
public:
    Observable<bool> Show();  // one answer; true: spin again
    void Hide() { Object()->SetActive(false); }

private:
    Ref<Button> _continueButton = Field("continueButton", &_continueButton);
    Ref<Button> _reSpinButton = Field("reSpinButton", &_reSpinButton);
};

// Asks before a level is left.
class ConfirmationPopUpView final : public Component {
public:
    // One of both runs once, after the popup has gone.
    void SetupAndShow(std::function<void()> caseYes, std::function<void()> caseNo);

private:
    Ref<Animator> _animator = Field("animator", &_animator);
    AwaitedStates _awaited{this, &_animator, {"Hide"}};
    Ref<Button> _confirmButton = Field("confirmButton", &_confirmButton);
    Ref<Button> _denyButton = Field("denyButton", &_denyButton);  // takes the back key too
    Ref<Button> _closeButton = Field("closeButton", &_closeButton);
    Disposer _showing;
};

class TopicButton final : public Component {
public:
    Observable<RouletteSlot> OnSelected();
    RouletteSlot Slot() const { return _slot; }
    void ShowSelectedState(bool selected) { _selectedImage->SetActive(selected); }

private:
    Ref<Button> _button = Field("button", &_button);
    Ref<SceneObject> _selectedImage = Field("selectedImage", &_selectedImage);
    RouletteSlot _slot = Field("slot", &_slot);
};

// The choice that a crown gives.
class CategorySelectionPopUp final : public Component {
public:
    Observable<RouletteSlot> OnTopicSelected();

private:
    Ref<Button> _play = Field("play", &_play);
    std::vector<Ref<TopicButton>> _topics = Field("topics", &_topics);
};

}  // namespace Vandrel::Modes::Roulettes
