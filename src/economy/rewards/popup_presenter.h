#pragma once

#include "economy/rewards.h"

namespace Vandrel {
class IGameSettingsService;
class INotifyEvent;
namespace Ads {
class IAdsProvider;
}
namespace Audio {
class IAudioContext;
}
}  // namespace Vandrel

namespace Vandrel::Economy {

class IUserResources;

struct RewardItemModel {
    std::string resourceId;
    int quantity = 0;
};

class IPopupRewardView {
public:
    virtual ~IPopupRewardView() = default;
    virtual void UpdateView(const std::vector<RewardItemModel>& models) = 0;
    virtual void RunOpenChestAnimation() = 0;
    virtual void ShowTripleReward(int multiplier) = 0;  // the offer of a video; claiming comes a moment later
    virtual void EnableContinueButton() = 0;            // claiming, beside the offer
    virtual void ShowContinue() = 0;                    // in its place
    virtual void FinishedVideoReward() = 0;
    virtual void TriggerCoinsAnimation(std::int64_t initialCoins, int coinsQty, std::function<void()> onFinished) = 0;
    virtual void Close() = 0;
};

struct PopupRewardParts {
    std::shared_ptr<INotifyEvent> notifyEvent;
    std::shared_ptr<Ads::IAdsProvider> ads;
    std::shared_ptr<IGameSettingsService> settings;
    std::shared_ptr<Audio::IAudioContext> audio;
    std::shared_ptr<IUserResources> resources;
};

// What one showing is about.
struct PopupReward {
    Economy::Reward reward;
    std::string source, referral, adPlacement;
    bool multiplyOffered = false, grants = false;
    std::function<void(bool)> onDismissed;
};

// One for each showing of a chest. What is in it belongs to the player from the moment it is shown, so that nothing that
// ends the popup early can lose it; claiming only counts it up. A video adds the difference.
class PopupRewardPresenter : public std::enable_shared_from_this<PopupRewardPresenter> {
public:
    PopupRewardPresenter(Ref<IPopupRewardView> view, PopupReward shown, PopupRewardParts parts);
    void OpenButtonHandler();
    void OnChestOpened();
    void TriplicateRewardButtonHandler();
    void ClaimButtonHandler();
    void Gone();  // the popup has left, whatever the way

private:
    int Coins() const;
    void Grant(const std::vector<Resource>& resources);
    void Multiply();

    Ref<IPopupRewardView> _view;
    PopupReward _shown;
    PopupRewardParts _parts;
    std::int64_t _coinsBefore = -1;  // -1: not known
    bool _opened = false, _offerTold = false, _watching = false, _multiplied = false, _claimed = false, _gone = false;
    Lifetime _life;
};

}  // namespace Vandrel::Economy
