#pragma once

#include "core/lucky_spin.h"
#include "engine/variants.h"
#include "shell/view.h"
#include "texts/localized_text.h"
#include "ui/loader_view.h"
#include "ui/roulette_widget_presenter.h"
#include "views/rewards_popup.h"

namespace Vandrel::Shell {
class IErrorPopupProvider;
}

namespace Vandrel::LuckySpin {

struct LuckySpinViewParts {
    std::shared_ptr<LuckySpinService> service;
    std::shared_ptr<Ads::IAdsProvider> ads;
    std::shared_ptr<Audio::IAudioContext> audio;
    std::shared_ptr<Shell::IErrorPopupProvider> errors;
    std::shared_ptr<INotifyEvent> notifyEvent;
};

// The screen of the wheel. A press does what the button says at that moment; until the wheel has stopped there is neither a
// further spin nor a way out.
class LuckySpinView final : public Shell::UnityView {
public:
    void OnCreated() override;
    void Provide(LuckySpinViewParts parts);

private:
    void DidAppear() override;
    void LoadWheel();
    void FillWheel(const std::vector<WheelSlot>& slots);
    void OfferSpin();
    void TakeButtons();
    void Spin(PaymentMethod method);
    void Turn();
    void Land(const RewardObtained& won);
    void RunDown(const std::exception_ptr& error);
    void ShowPrizes(const RewardObtained& won);
    void Fail(const std::exception_ptr& error);
    void Leave();
    const Ui::Roulette::RouletteSlot& SlotOf(const RewardObtained& won) const;
    Sprite PictureOf(const std::string& type) const;

    Ref<Ui::Roulette::RouletteWidget> _roulette = Field("roulette", &_roulette);
    Ref<Ui::Roulette::ISpinable> _wheel = Field("wheel", &_wheel);
    Ref<Variants> _spin = Field("spin", &_spin);  // Off, Free, Video, Coins
    Ref<Animator> _spinAnimator = Field("spinAnimator", &_spinAnimator);
    Ref<Button> _freeButton = Field("freeButton", &_freeButton);
    Ref<Button> _videoButton = Field("videoButton", &_videoButton);
    Ref<Button> _coinsButton = Field("coinsButton", &_coinsButton);
    Ref<Text> _price = Field("price", &_price);
    Ref<Translation::ParameterizedLocalizedText> _countdown = Field("countdown", &_countdown);
    Ref<Button> _backButton = Field("backButton", &_backButton);
    Ref<LuckySpinRewardsPopup> _luckySpinRewardsPopup = Field("luckySpinRewardsPopup", &_luckySpinRewardsPopup);
    Ref<Ui::LoaderView> _loader = Field("loader", &_loader);
    std::vector<std::string> _kinds = Field("kinds", &_kinds);  // of prizes, each with its picture
    std::vector<Sprite> _pictures = Field("pictures", &_pictures);

    LuckySpinViewParts _parts;
    std::shared_ptr<Ui::Roulette::RouletteWidgetPresenter> _presenter;
    Ui::Roulette::RouletteSlotsConfiguration _slots;
    Disposer _turning, _waiting;
};

}  // namespace Vandrel::LuckySpin
