#pragma once

#include "engine/animator.h"
#include "engine/button.h"
#include "engine/graphics.h"
#include "hud/coins_hud.h"
#include "rewards/popup_presenter.h"

namespace Vandrel::Economy {

inline constexpr const char* BonusChest = "BONUS_LEVEL_CHEST";
std::string ChestOf(const std::string& rewardName);  // its picture

using WheelPictures = std::function<Observable<Sprite>(const std::string& skin)>;

// One thing out of a chest.
class RewardItemView final : public Component {
public:
    void Show(const RewardItemModel& model, const WheelPictures& wheels);

private:
    void ShowWheel(const std::string& skin, const WheelPictures& wheels);

    Ref<SceneObject> _icon = Field("icon", &_icon);  // takes the picture
    Ref<Text> _quantity = Field("quantity", &_quantity);
    Ref<Text> _name = Field("name", &_name);
};

// The popup behind RewardView and LevelCompletedRewardView: a chest falls in, is opened, and gives what it holds.
class ChestView final : public LevelCompletedRewardView, public IPopupRewardView {
public:
    ChestView();
    void Provide(PopupRewardParts parts, WheelPictures wheels) { _parts = std::move(parts), _wheels = std::move(wheels); }
    void OnEnabled() override;
    void OnDestroyed() override { Leave(); }

    void UpdateView(const std::vector<RewardItemModel>& models) override;
    void RunOpenChestAnimation() override;
    void ShowTripleReward(int multiplier) override;
    void EnableContinueButton() override { _claimButton->Object()->SetActive(true); }
    void ShowContinue() override;
    void FinishedVideoReward() override;
    void TriggerCoinsAnimation(std::int64_t initialCoins, int coinsQty, std::function<void()> onFinished) override;
    void Close() override;

private:
    void DidUnload() override;
    std::shared_ptr<PopupRewardPresenter> Present(const Showing& showing);
    void Leave();
    void SetChest(const std::string& rewardName);
    void SkipAnimation();

    Ref<Button> _openButton = Field("openButton", &_openButton);
    Ref<Button> _chestButton = Field("chestButton", &_chestButton);  // the chest itself
    Ref<Button> _triplicateRewardButton = Field("triplicateRewardButton", &_triplicateRewardButton);
    Ref<Button> _skipButton = Field("skipButton", &_skipButton);  // the whole screen, while the prizes rise
    Ref<Button> _claimButton = Field("claimButton", &_claimButton);
    Ref<Text> _multiplyText = Field("multiplyText", &_multiplyText);
    Ref<Image> _closedChest = Field("closedChest", &_closedChest);
    Ref<Image> _openChest = Field("openChest", &_openChest);
    std::vector<Ref<SceneObject>> _places = Field("places", &_places);  // for one thing, two, three
    Ref<CoinsHudView> _coinsHud = Field("coinsHud", &_coinsHud);
    Ref<SceneObject> _extraCoins = Field("extraCoins", &_extraCoins, nullptr);  // a celebration once they are more
    Ref<Animator> _animator = Field("animator", &_animator);
    AwaitedStates _awaited{this, &_animator, {"WoodenChestRewardIn", "WoodenChestRewardClaimSingle"}};
    PopupRewardParts _parts;
    WheelPictures _wheels;
    std::shared_ptr<PopupRewardPresenter> _presenter;
    bool _withoutContinueButton = false;
    Shell::NavigationType _navigationType = Shell::NavigationType::OVERLAY;
    Disposer _showing;
};

}  // namespace Vandrel::Economy
