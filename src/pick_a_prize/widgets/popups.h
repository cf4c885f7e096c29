#pragma once

#include "core/records.h"
#include "engine/button.h"
#include "engine/graphics.h"
#include "looks/configuration.h"
#include "widgets/life_cycle.h"

namespace Vandrel::PickAPrize {

class PickAPrizeCollectRewardsCollaborator;

// A prize on paper. It pops up when its turn has come.
class UnityResourceItemWidget final : public Component {
public:
    void SetResourceRepresentation(const Resource& resource, TimeSpan after);

private:
    Ref<SceneObject> _prize = Field("prize", &_prize);
    Ref<Text> _amount = Field("amount", &_amount);
    Ref<Image> _rewardImage = Field("rewardImage", &_rewardImage);
    std::shared_ptr<PickAPrizeRewardSpriteConfiguration> _config = Field("config", &_config);
};

// Two rows have room; more of them are drawn smaller.
void FitTwoRows(const Ref<SceneObject>& container, int inARow, int count);

// In place of those that were shown before.
void ShowRewards(const std::vector<Resource>& rewards, const TemplateRef& item, const Ref<SceneObject>& container);

class UnityPickAPrizeHelpPopUp final : public Component {
public:
    void OnCreated() override;

private:
    Ref<Button> _continueButton = Field("continueButton", &_continueButton);
};

// Home with the prizes, or one more gift?
class UnityPickAPrizeResignRewardsPopUp final : public Ui::SubscriptableView {
public:
    Observable<Unit> OnResumeGameWithoutCollect() const { return _resumeButton->Clicked(); }
    Observable<Unit> OnCollect() const { return _collectButton->Clicked(); }
    void SetButtons(bool interactable);

private:
    Ref<Button> _resumeButton = Field("resumeButton", &_resumeButton);
    Ref<Button> _collectButton = Field("collectButton", &_collectButton);
};

class PickAPrizeResignPopUpPresenter final : public LifeCyclePresenter {
public:
    PickAPrizeResignPopUpPresenter(const Ref<UnityPickAPrizeResignRewardsPopUp>& view, std::shared_ptr<PickAPrizeCollectRewardsCollaborator> collect)
        : LifeCyclePresenter(view), _view(view), _collect(std::move(collect)) {}

private:
    void Present(const Disposer& disposer) override;

    Ref<UnityPickAPrizeResignRewardsPopUp> _view;
    std::shared_ptr<PickAPrizeCollectRewardsCollaborator> _collect;
};

// What the player takes home. Closing it ends the visit.
class UnityPickAPrizeRewardsPopUp final : public Component {
public:
    void OnEnabled() override;
    void OnDisabled() override { _shown.Clear(); }

private:
    Ref<Button> _closeButton = Field("closeButton", &_closeButton);
    Ref<Button> _confirmButton = Field("confirmButton", &_confirmButton);
    Ref<SceneObject> _rewardItemWidgetContainer = Field("rewardItemWidgetContainer", &_rewardItemWidgetContainer);
    TemplateRef _resourceItemWidgetPrefab = Field("resourceItemWidgetPrefab", &_resourceItemWidgetPrefab);
    Disposer _shown;
};

}  // namespace Vandrel::PickAPrize
