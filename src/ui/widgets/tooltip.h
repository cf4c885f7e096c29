#pragma once

#include "engine/animator.h"
#include "engine/button.h"

namespace Vandrel::Ui {

// A tap on the button lets a word of explanation appear.
class Tooltip final : public Component {
public:
    void OnCreated() override {
        _button->Clicked().Subscribe(*this, [this] { Show(); });
    }
    void Show() { _animator->SetTrigger("show"); }

private:
    Ref<Button> _button = Field("button", &_button);
    Ref<Animator> _animator = Field("animator", &_animator);
};

}  // namespace Vandrel::Ui
