#pragma once

#include "engine/animator.h"
#include "engine/button.h"
#include "engine/graphics.h"
#include "engine/variants.h"
#include "widgets/life_cycle.h"

namespace Vandrel::PickAPrize {

class PickAPrizeCollectRewardsCollaborator;
class PickAPrizeGateway;

// The way home with the prizes. The last stage leads there by itself.
class UnityPickAPrizeGameWidget final : public Ui::SubscriptableView {
public:
    Observable<Unit> OnCollectButtonClicked() const { return _collectButton->Clicked(); }
    void CanCollectEnabled(bool isEnabled) { _collectButton->SetInteractable(isEnabled); }

private:
    Ref<Button> _collectButton = Field("collectButton", &_collectButton);
};

class PickAPrizeGameWidgetPresenter final : public LifeCyclePresenter {
public:
    PickAPrizeGameWidgetPresenter(const Ref<UnityPickAPrizeGameWidget>& view, std::shared_ptr<PickAPrizeGateway> gateway,
                                  std::shared_ptr<PickAPrizeCollectRewardsCollaborator> collect)
        : LifeCyclePresenter(view), _view(view), _gateway(std::move(gateway)), _collect(std::move(collect)) {}

private:
    void Present(const Disposer& disposer) override;

    Ref<UnityPickAPrizeGameWidget> _view;
    std::shared_ptr<PickAPrizeGateway> _gateway;
    std::shared_ptr<PickAPrizeCollectRewardsCollaborator> _collect;
};

// The stall wears the colours of the stage; the bear looks on, and is glad with who finds a prize.
class StallView final : public Component {
public:
    void OnEnabled() override;
    void OnDisabled() override { _shown.Clear(); }

private:
    void ShowStage(const std::string& stageType);
    void ShowJoy();

    Ref<Variants> _stall = Field("stall", &_stall);  // looks: NORMAL, JACKPOT, SUPERJACKPOT
    Ref<Variants> _title = Field("title", &_title);  // the same, and Good
    Ref<Variants> _bear = Field("bear", &_bear);     // Calm, Happy
    Ref<Particles> _confetti = Field("confetti", &_confetti);
    Disposer _shown;
};

}  // namespace Vandrel::PickAPrize
