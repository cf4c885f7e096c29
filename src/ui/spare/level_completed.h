#pragma once

#include "level_popups/level_end.h"

namespace Vandrel::Ui {

// The banner of a won level; the board has one of its own.
class LevelCompletedPopUpView final : public Component, public ILevelEndPopUpView {
public:
    Observable<bool> Show(int levelNumber, const Maybe<int>& lives, bool againstTheClock) override;
    void Hide() override;

private:
    Ref<Animator> _animator = Field("animator", &_animator);
    Ref<Text> _levelNumber = Field("levelNumber", &_levelNumber);
};

}  // namespace Vandrel::Ui
