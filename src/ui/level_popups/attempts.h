#pragma once

#include "engine/button.h"
#include "engine/graphics.h"
#include "engine/object.h"

namespace Vandrel::Ui {

struct GoalOpening;

// The tries of a level, and the video that adds some. Hidden where none can be added or have been.
class AttemptsContainerView : public Component {
public:
    void Init(const GoalOpening& opening);
    void Hide();

private:
    void Show(int attempts, int extra, bool equipped);

    std::vector<Ref<SceneObject>> _attemptsItems = Field("items", &_attemptsItems);
    std::vector<Ref<SceneObject>> _unequipped = Field("empty", &_unequipped);  // the faded ones over them
    Ref<Button> _videoRewardButton = Field("video", &_videoRewardButton);
    Ref<Text> _reward = Field("reward", &_reward);
    Disposer _disposable;
};

}  // namespace Vandrel::Ui
