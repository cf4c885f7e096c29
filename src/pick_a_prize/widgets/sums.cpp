#include "widgets/sums.h"

#include "core/events.h"
#include "core/gateway.h"
#include "engine/scene.h"

namespace Vandrel::PickAPrize {
namespace {

constexpr float faint = 0.45f;  // what hasn't been won yet

}  // namespace

void UnityPickAPrizeAccumulatedRewardItem::Init(const ResourceItem& reward) {
    _rewardId = reward.Name;
    _accumulatedQuantity = 0;
    _rewardImage->SetPicture(reward.BoardSprite);
    _rewardImage->SetAlpha(faint);
    _accumulatedQuantityText->Object()->SetActive(false);
}

void UnityPickAPrizeAccumulatedRewardItem::AddQuantity(std::int64_t rewardQuantity, bool hasPreviousQuantity) {
    const bool isFirst = _accumulatedQuantity == 0;
    _accumulatedQuantity += rewardQuantity;
    _newAccumulatedQuantityText->SetValue("+" + std::to_string(rewardQuantity));
    _accumulatedQuantityText->SetValue("x" + std::to_string(_accumulatedQuantity));
    _accumulatedQuantityText->Object()->SetActive(true);
    _rewardImage->SetAlpha(1);
    if (!hasPreviousQuantity) _animator->SetTrigger(isFirst ? "on_spawn_reward_quantity" : "on_accumulate_quantity");
}

void UnityPickAPrizeAccumulatedRewardsWidget::SetRewards(const std::vector<Resource>& accumulatedRewards) {
    _items.clear();
    _accumulatedRewardsContainer->DestroyChildren();
    for (const ResourceItem& reward : _configuration->rewardsSprites) {
        _items.push_back(Instantiate(_accumulatedRewardItem, _accumulatedRewardsContainer)->Get<UnityPickAPrizeAccumulatedRewardItem>());
        _items.back()->Init(reward);
    }
    for (const Resource& reward : accumulatedRewards) AddReward(reward, true);
}

void UnityPickAPrizeAccumulatedRewardsWidget::AddReward(const Resource& reward, bool hasPreviousQuantity) {
    const auto item = std::find_if(_items.begin(), _items.end(), [&](const auto& one) { return one->GetRewardId() == reward.Name; });
    if (item != _items.end()) (*item)->AddQuantity(reward.Quantity, hasPreviousQuantity);
}

void PickAPrizeAccumulatedRewardsWidgetPresenter::Present(const Disposer& disposer) {
    _gateway->RetrieveAccumulatedRewards().Subscribe(disposer, [this](const std::vector<Resource>& rewards) { _view->SetRewards(rewards); });
    Receive<WinCardShown>().SelectMany([this] { return _gateway->RetrieveCurrentStage(); }).Subscribe(disposer, [this](const Stage& stage) {
        _view->AddReward(stage.ObtainableReward);
    });
}

}  // namespace Vandrel::PickAPrize
