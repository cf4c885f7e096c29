#pragma once

#include "engine/animator.h"
#include "engine/controls.h"
#include "engine/graphics.h"
#include "engine/variants.h"

namespace Vandrel::Ui {

// A button of the home screen's bar, and the screen behind it: Views/NAME. Until there is such a screen it is shut.
class HomeTab final : public Component {
public:
    const std::string& ViewName() const { return _view; }
    bool Open() const;      // there is something behind it
    bool SwitchedOn() const;  // by the feature's remote switch; without one always
    void Show(bool current);
    void ShowClosed();  // to somebody who taps it
    Observable<Unit> OnClick() const { return _button->Clicked(); }

private:
    std::string _view = Field("view", &_view);
    std::string _switch = Field("switch", &_switch, "");
    bool _byDefault = Field("byDefault", &_byDefault, true);
    Ref<Variants> _look = Field("look", &_look);
    Ref<Animator> _lock = Field("lock", &_lock, nullptr);
    Ref<Button> _button = Field("button", &_button);
};

}  // namespace Vandrel::Ui
