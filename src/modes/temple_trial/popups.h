#pragma once

#include "engine/animator.h"
#include "engine/button.h"
#include "engine/graphics.h"
#include "engine/object.h"
#include "streams/subject.h"
#include "temple_trial/board/row_view.h"

namespace Vandrel::Modes::TempleTrial {

// Asks, or tells something until the player goes on. It leaves by itself once there is an answer.
class ConfirmationPopup : public Component {
public:
    // True: by the main button. Shown while this is subscribed to.
    Observable<bool> Show();
    bool IsBeingShown() const { return Object()->ActiveSelf(); }
    void Confirm() { _confirmButton->Click(); }  // as the player would

private:
    void Enable(bool on);
    Ref<Animator> _animator = Field("animator", &_animator);
    AwaitedStates _awaited{this, &_animator, {"Hide"}};
    Ref<Button> _confirmButton = Field("confirm", &_confirmButton);
    Ref<Button> _cancelButton = Field("cancel", &_cancelButton, Ref<Button>());
};

// The end of a game: the code, and what it was worth.
class WinPopUp final : public ConfirmationPopup {
public:
    Observable<Unit> Show(const Row& code, int reward);

private:
    Ref<RowView> _rowView = Field("row", &_rowView, Ref<RowView>());
    Ref<Text> _labelReward = Field("reward", &_labelReward);
};

class EndGamePopUpView final : public ConfirmationPopup {
public:
    Observable<Unit> Show(const Row& code);

private:
    Ref<RowView> _rowView = Field("row", &_rowView);
};

}  // namespace Vandrel::Modes::TempleTrial
