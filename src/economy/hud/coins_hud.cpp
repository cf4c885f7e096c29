#include "hud/coins_hud.h"

#include "audio/audio.h"
#include "economy/amount_text.h"
#include "foundation/easings.h"
#include "foundation/tween.h"

namespace Vandrel::Economy {

CoinsHudView::CoinsHudView() {
    Operation("StartCountingAnimation", [this](const std::string&) {
        if (_onFinish) CountToTarget();
    });
    Operation("PlayCoinsSfx", [this](const std::string&) {
        if (_onFinish) Audio::PlaySfx(_coinsSound);
    });
    Operation("OnAnimationEnded", [this](const std::string&) { Finish(); });
}

void CoinsHudView::AnimateTransaction(std::int64_t origin, std::int64_t amount, TransactionType transaction, std::function<void()> onFinish) {
    Finish();
    _count.Dispose();
    _target = origin + amount;
    _onFinish = onFinish ? std::move(onFinish) : [] {};
    Write(origin);
    if (!ActiveAndEnabled()) return Finish();
    _animator->SetTrigger(transaction == TransactionType::DEPOSIT ? "Deposit" : "Withdraw");
}

void CoinsHudView::AnimateTransaction(const Wallet& updated, const WalletTransaction& transaction, std::function<void()> onFinish) {
    const std::int64_t amount = transaction.Type == TransactionType::DEPOSIT ? transaction.Amount.Amount : -transaction.Amount.Amount;
    AnimateTransaction(FindResource(updated, "coins").Amount - amount, amount, transaction.Type, std::move(onFinish));
}

void CoinsHudView::Reset() {
    Finish();
    _animator->SetTrigger("Idle");
}

void CoinsHudView::Show(std::int64_t coins) {
    _target = coins;
    if (_onFinish) return;
    _count.Dispose();
    if (_shown.ValueOr(coins) == coins) return Write(coins);
    if (coins > *_shown) _animator->SetTrigger("Collect");
    CountToTarget();
}

void CoinsHudView::Write(std::int64_t coins) {
    _shown = coins;
    _coins->SetValue(AmountText(coins));
}

void CoinsHudView::CountToTarget() {
    const std::int64_t origin = _shown.ValueOr(_target);
    _count = RxTween::Make(0, 1, CoinsCountTime, Easings::Linear).Subscribe(*this, [this, origin](float part) {
        Write(origin + std::llround(double(_target - origin) * part));
    });
}

void CoinsHudView::OnDisabled() {
    Finish();
    _count.Dispose();
    if (_shown) Write(_target);
    _shown = Nothing;
}

// Also when its screen goes before the count is over: whoever waits for it hears of it once.
void CoinsHudView::Finish() {
    if (!_onFinish) return;
    _count.Dispose();
    Write(_target);
    std::exchange(_onFinish, nullptr)();
}

}  // namespace Vandrel::Economy
