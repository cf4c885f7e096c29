#pragma once

#include "engine/animator.h"
#include "engine/button.h"
#include "engine/graphics.h"
#include "looks/configuration.h"

namespace Vandrel::PickAPrize {

struct Resource;

// One gift, and what lies behind it.
class PickAPrizeCardContainer final : public Component {
public:
    Observable<Unit> OnCardTouched() const { return _cardButton->Clicked(); }
    void EnableInteractivity(bool isActive) { _cardButton->SetEnabled(isActive); }
    bool IsCross() const { return _isCross; }

    // Each gives one item once the gift has moved.
    Observable<Unit> Show();
    Observable<Unit> FlipWithReward(bool wasSelected, const Resource& reward);
    Observable<Unit> FlipWithCross(bool wasSelected);
    Observable<Unit> MoveOut() { return Play("on_move_out_card", "Out"); }
    void SetRetryIdle() { _animator->SetTrigger("on_set_idle_special"); }

private:
    Observable<Unit> Flip(bool wasSelected);
    Observable<Unit> Play(const char* trigger, const char* state);

    Ref<Animator> _animator = Field("animator", &_animator);
    AwaitedStates _awaited{this, &_animator, {"ShowCards", "ShowSelectedCard", "ShowResults", "ShowCrossCard", "Out"}};
    Ref<Button> _cardButton = Field("cardButton", &_cardButton);
    Ref<SceneObject> _rewardFace = Field("rewardFace", &_rewardFace);
    Ref<SceneObject> _crossFace = Field("crossFace", &_crossFace);
    Ref<SceneObject> _veil = Field("veil", &_veil);  // over what was missed
    Ref<Image> _rewardImage = Field("rewardImage", &_rewardImage);
    Ref<Text> _rewardAmountText = Field("rewardAmountText", &_rewardAmountText);
    std::shared_ptr<PickAPrizeRewardSpriteConfiguration> _configuration = Field("configuration", &_configuration);
    bool _isCross = false;
};

}  // namespace Vandrel::PickAPrize
