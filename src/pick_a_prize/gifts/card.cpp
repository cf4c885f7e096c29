#include "gifts/card.h"

#include "core/records.h"
#include "economy/amount_text.h"
#include "engine/object.h"

namespace Vandrel::PickAPrize {

Observable<Unit> PickAPrizeCardContainer::Show() {
    return Observable<Unit>::Defer([card = Ref<PickAPrizeCardContainer>(this)] {
        card->Object()->SetActive(true);
        return card->_animator->WaitPlayed("ShowCards");
    });
}

Observable<Unit> PickAPrizeCardContainer::FlipWithReward(bool wasSelected, const Resource& reward) {
    _rewardImage->SetPicture(_configuration->GetBoardSprite(reward.Name));
    _rewardAmountText->SetValue(Economy::QuantityText(reward.Name, reward.Quantity));
    return Flip(wasSelected);
}

Observable<Unit> PickAPrizeCardContainer::FlipWithCross(bool wasSelected) {
    _isCross = true;
    return Flip(wasSelected);
}

Observable<Unit> PickAPrizeCardContainer::Flip(bool wasSelected) {
    _rewardFace->SetActive(!_isCross);
    _crossFace->SetActive(_isCross);
    _veil->SetActive(!wasSelected);
    if (!wasSelected) return Play("on_flip_unselected_card", "ShowResults");
    return _isCross ? Play("on_flip_cross_card", "ShowCrossCard") : Play("on_flip_selected_card", "ShowSelectedCard");
}

Observable<Unit> PickAPrizeCardContainer::Play(const char* trigger, const char* state) {
    return Observable<Unit>::Defer([animator = _animator, trigger, state] {
        animator->SetTrigger(trigger);
        return animator->WaitPlayed(state);
    });
}

}  // namespace Vandrel::PickAPrize
