#pragma once

#include "engine/controls.h"
#include "engine/graphics.h"
#include "engine/variants.h"

namespace Vandrel::Ui {

// A button of the home screen's bar, and the screen behind it: Views/NAME.
class HomeTab final : public Component {
public:
    const std::string& ViewName() const { return _view; }
    bool IsThere() const;  // with its screen, and switched on from afar if it has a switch
    void Show(bool current);
    Observable<Unit> OnClick() const { return _button->Clicked(); }

private:
    std::string _view = Field("view", &_view);
    std::string _switch = Field("switch", &_switch, "");
    bool _byDefault = Field("byDefault", &_byDefault, true);
    Ref<Variants> _look = Field("look", &_look);
    Ref<Button> _button = Field("button", &_button);
};

}  // namespace Vandrel::Ui
