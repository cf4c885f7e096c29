#pragma once

#include "engine/animator.h"
#include "engine/button.h"
#include "engine/graphics.h"
#include "engine/layout.h"
#include "engine/variants.h"

namespace Vandrel {
class IGameSettingsService;
}

namespace Vandrel::Ui {

// A button of the home screen's bar, and the screen behind it: Views/NAME.
class HomeTab final : public Component {
public:
    const std::string& ViewName() const { return _view; }
    bool IsThere(IGameSettingsService& settings) const;  // switched on from afar, if it has a switch
    int Level() const { return _level; }
    Observable<Unit> OnClick() const { return _button->Clicked(); }

    bool HasButtonOnBoard() const { return _onBoard; }

    enum class Look { Closed, Resting, Chosen };
    void Show(Look look);                     // one that was closed opens before the player's eyes
    void ShowBadge(const std::string& text);  // empty: none
    void SayLevel();                          // that it opens at
    void OnCreated() override;
    void OnUpdate() override;
    void OnDisabled() override { _opening.Clear(); }  // the lock falls when the bar is back

private:
    std::string _view = Field("view", &_view);
    std::string _switch = Field("switch", &_switch, "");
    bool _byDefault = Field("byDefault", &_byDefault, true);
    std::vector<std::string> _pages = Field("pages", &_pages, std::vector<std::string>());  // their switches, off by default: without one it's empty
    int _level = Field("level", &_level, 1);             // the player's, that opens it
    bool _onBoard = Field("onBoard", &_onBoard, false);  // a button there says how much is new, so the tab doesn't
    Ref<Variants> _look = Field("look", &_look);
    Ref<Button> _button = Field("button", &_button);
    Ref<SceneObject> _badge = Field("badge", &_badge);
    Ref<Animator> _closed = Field("closed", &_closed, Ref<Animator>());  // for those with a level
    AwaitedStates _awaited{this, &_closed, {"Open"}};
    Ref<LayoutElement> _share;  // of the bar's width
    Disposer _opening;
};

}  // namespace Vandrel::Ui
