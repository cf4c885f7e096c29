#pragma once

#include "audio/clip_names.h"
#include "economy/hud.h"
#include "engine/animator.h"
#include "engine/graphics.h"

namespace Vandrel::Economy {

// Shows the old balance, then its animation lets it count to the new one.
class CoinsHudView final : public Component, public ICoinsHudView {
public:
    static constexpr float CoinsCountTime = 0.66f;  // seconds
    CoinsHudView();
    void AnimateTransaction(std::int64_t origin, std::int64_t amount, TransactionType transaction, std::function<void()> onFinish) override;
    void AnimateTransaction(const Wallet& updated, const WalletTransaction& transaction, std::function<void()> onFinish) override;
    void Reset() override;
    void Show(std::int64_t coins);  // counts to it if another sum was shown, after the count that is under way
    void OnDisabled() override;

private:
    void Write(std::int64_t coins);
    void CountToTarget();
    void Finish();

    Ref<Text> _coins = Field("coins", &_coins);
    Ref<Animator> _animator = Field("animator", &_animator);
    std::string _coinsSound = Field("coinsSound", &_coinsSound, Audio::ClipNames::COINS_FLY);
    AwaitedStates _awaited{this, &_animator, {"Deposit", "Withdraw"}};
    Maybe<std::int64_t> _shown;  // since it is in sight
    std::int64_t _target = 0;
    std::function<void()> _onFinish;  // while a count is under way
    Subscription _count;
};

}  // namespace Vandrel::Economy
