#pragma once

#include "board/turn.h"
#include "engine/button.h"
#include "engine/graphics.h"
#include "engine/object.h"
#include "streams/subject.h"

namespace Vandrel::Board {

// The board's big button: plays the next level.
class LevelCallToActionView final : public Component, public ILevelCallToAction {
public:
    Observable<Unit> OnClick() override { return _onClick; }
    void ShowCallToAction(int levelNumber);
    void HideCallToAction();
    bool IsWithinReach() const;  // shown, and nothing lies over it
    void OnEnabled() override;
    void OnDisabled() override { _disposables.Clear(); }

private:
    std::string _textTid = Field("textTid", &_textTid);  // its text holds the level as @%1
    std::vector<Ref<Button>> _buttons = Field("buttons", &_buttons);
    std::vector<Ref<Text>> _labels = Field("labels", &_labels);
    Subject<Unit> _onClick;
    TimeSpan _hiddenAt;
    Disposer _disposables;
};

}  // namespace Vandrel::Board
