#pragma once

#include "audio/clip_names.h"
#include "board/turn.h"
#include "engine/animator.h"
#include "hud/reward_bar.h"

namespace Vandrel::Economy {

// A short banner for a won level that pays nothing. It lies unseen on the board's screen until then.
class WinLevelWithNoRewardView final : public Component, public Board::IWinLevelWithNoRewardView {
public:
    Observable<Unit> Show() override;

private:
    Ref<SceneObject> _banner = Field("banner", &_banner);
    Ref<Animator> _animator = Field("animator", &_animator);
    Ref<RewardHudProgressBarView> _bar = Field("bar", &_bar);
    std::string _levelWonSound = Field("levelWonSound", &_levelWonSound, Audio::ClipNames::LEVEL_WON);
    AwaitedStates _awaited{this, &_animator, {"LevelCompletedNoRewards"}};
};

}  // namespace Vandrel::Economy
