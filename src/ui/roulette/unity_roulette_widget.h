#pragma once

#include "engine/animator.h"
#include "engine/button.h"
#include "engine/graphics.h"
#include "roulette/spinable.h"
#include "texts/localized_text.h"

namespace Vandrel::Ui::Roulette {

class RouletteSlotWidget final : public Component {
public:
    void SetImage(const Sprite& picture);
    void SetAmount(const std::string& value);
    const std::string& GetSound() const { return _sound; }
    Observable<Unit> PlaySelectAnimation();

private:
    Ref<Image> _image = Field("image", &_image);
    std::string _sound = Field("sound", &_sound, "SlotSound");  // when it wins
    Ref<SceneObject> _amountContainer = Field("amount", &_amountContainer, Ref<SceneObject>());
    Ref<Text> _amountText = Field("amountText", &_amountText, Ref<Text>());
    Ref<Animator> _animator = Field("animator", &_animator);
    bool _changeRawImage = Field("changeRawImage", &_changeRawImage, true);
};

class UnityRouletteWidget final : public Component, public RouletteWidget {
public:
    void Setup(std::shared_ptr<Audio::IAudioContext> soundPlayer) override;
    void SetSpinButtonEnabled(bool value) override;
    void SetSpinText(bool value) override;
    void SetIconsAlpha(bool value) override { _rouletteIcons->SetAlpha(value ? 1 : _disabledIconsAlpha); }
    void SetSlotImage(int slotIndex, const Sprite& picture) override { _slots.at(std::size_t(slotIndex))->SetImage(picture); }
    void SetSlotAmount(int slotIndex, const std::string& amount) override { _slots.at(std::size_t(slotIndex))->SetAmount(amount); }
    void ResetRotation() override { _wheel->SetAngle(0); }
    void ConfigureRotation(std::function<bool()> rotable) override { _wheel->SetRotable(std::move(rotable)); }
    Ref<SceneObject> GetSpinButton() override { return _button ? _button->Object() : Ref<SceneObject>(); }
    Ref<SceneObject> GetSpinButtonSpotlight() override { return _buttonSpotlight; }
    Observable<SpinDirection> OnSpinInput() override;
    Observable<Unit> SpinTo(int slotIndex, float landingAngle, TimeSpan duration, bool playSpinSound) override;
    Observable<Unit> StartSpin() override;

private:
    void Play(const std::string& clip);
    void BeginSpin(bool playSpinSound);

    Ref<ISpinable> _wheel = Field("wheel", &_wheel);
    std::vector<Ref<RouletteSlotWidget>> _slots = Field("slots", &_slots);
    Ref<CanvasGroup> _rouletteIcons = Field("rouletteIcons", &_rouletteIcons);
    float _disabledIconsAlpha = Field("disabledIconsAlpha", &_disabledIconsAlpha, 0.5f);
    Ref<Animator> _animator = Field("animator", &_animator, Ref<Animator>());
    std::string _spinSound = Field("spinSound", &_spinSound, "SpinSound");
    std::string _tickSound = Field("tickSound", &_tickSound, "Roulette_Tick");
    Ref<Button> _button = Field("button", &_button, Ref<Button>());    // none: the screen has its own
    Ref<INeedle> _ticker = Field("ticker", &_ticker, Ref<INeedle>());  // none: the screen has one
    Ref<SceneObject> _buttonSpotlight = Field("buttonSpotlight", &_buttonSpotlight, Ref<SceneObject>());
    Ref<Translation::ParameterizedLocalizedText> _text = Field("text", &_text, Ref<Translation::ParameterizedLocalizedText>());
    std::shared_ptr<Audio::IAudioContext> _soundPlayer;
    Disposer _ticking;
};

}  // namespace Vandrel::Ui::Roulette
