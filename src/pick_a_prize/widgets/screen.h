#pragma once

#include "core/events.h"
#include "engine/back_behaviour.h"
#include "engine/button.h"
#include "widgets/life_cycle.h"

namespace Vandrel::PickAPrize {

class PickAPrizeGateway;

// The stall, with all that happens at it.
class UnityPickAPrizeScreen final : public Ui::SubscriptableView {
public:
    Observable<Unit> OnShowHelpButtonClicked() const { return _helpButton->Clicked(); }
    Observable<Unit> OnBackButtonClicked() const { return _backButton->Clicked(); }
    void ToggleBackButton(bool isShown) { _backButton->Object()->SetActive(isShown); }
    void ShowWaiting(bool isWaiting) { _loader->SetActive(isWaiting); }
    void OnBackKey(std::function<bool()> onBack) { Object()->GetOrAdd<BackBehaviour>()->CloseWhenBackButton(std::move(onBack)); }

private:
    Ref<Button> _helpButton = Field("helpButton", &_helpButton);
    Ref<Button> _backButton = Field("backButton", &_backButton);
    Ref<SceneObject> _loader = Field("loader", &_loader);
};

// Takes up the player's game, or shows the lobby; and lets the player out. A game that is left waits for the next visit.
class PickAPrizeScreenPresenter final : public LifeCyclePresenter {
public:
    PickAPrizeScreenPresenter(const Ref<UnityPickAPrizeScreen>& view, std::shared_ptr<PickAPrizeGateway> gateway,
                              std::function<bool()> shouldShowTutorial);

private:
    void Present(const Disposer& disposer) override;
    void ShowGame(bool isUnderWay);
    bool Leave();

    Ref<UnityPickAPrizeScreen> _view;
    std::shared_ptr<PickAPrizeGateway> _gateway;
    std::function<bool()> _shouldShowTutorial;
};

}  // namespace Vandrel::PickAPrize
