#pragma once

#include "core/records.h"
#include "engine/animator.h"
#include "engine/graphics.h"
#include "looks/configuration.h"
#include "widgets/life_cycle.h"

namespace Vandrel::PickAPrize {

class PickAPrizeGateway;

// What was won of one thing so far in this game.
class UnityPickAPrizeAccumulatedRewardItem final : public Component {
public:
    void Init(const ResourceItem& reward);
    void AddQuantity(std::int64_t rewardQuantity, bool hasPreviousQuantity);  // had it before: nothing moves
    const std::string& GetRewardId() const { return _rewardId; }

private:
    Ref<Image> _rewardImage = Field("rewardImage", &_rewardImage);
    Ref<Text> _accumulatedQuantityText = Field("accumulatedQuantityText", &_accumulatedQuantityText);
    Ref<Text> _newAccumulatedQuantityText = Field("newAccumulatedQuantityText", &_newAccumulatedQuantityText);
    Ref<Animator> _animator = Field("animator", &_animator);
    std::string _rewardId;
    std::int64_t _accumulatedQuantity = 0;
    Disposer _counting;
};

class UnityPickAPrizeAccumulatedRewardsWidget final : public Ui::SubscriptableView {
public:
    void SetRewards(const std::vector<Resource>& accumulatedRewards);
    void AddReward(const Resource& reward, bool hasPreviousQuantity = false);

private:
    std::shared_ptr<PickAPrizeRewardSpriteConfiguration> _configuration = Field("configuration", &_configuration);
    Ref<SceneObject> _accumulatedRewardsContainer = Field("accumulatedRewardsContainer", &_accumulatedRewardsContainer);
    TemplateRef _accumulatedRewardItem = Field("accumulatedRewardItem", &_accumulatedRewardItem);
    std::vector<Ref<UnityPickAPrizeAccumulatedRewardItem>> _items;
};

class PickAPrizeAccumulatedRewardsWidgetPresenter final : public LifeCyclePresenter {
public:
    PickAPrizeAccumulatedRewardsWidgetPresenter(const Ref<UnityPickAPrizeAccumulatedRewardsWidget>& view, std::shared_ptr<PickAPrizeGateway> gateway)
        : LifeCyclePresenter(view), _view(view), _gateway(std::move(gateway)) {}

private:
    void Present(const Disposer& disposer) override;

    Ref<UnityPickAPrizeAccumulatedRewardsWidget> _view;
    std::shared_ptr<PickAPrizeGateway> _gateway;
};

}  // namespace Vandrel::PickAPrize
