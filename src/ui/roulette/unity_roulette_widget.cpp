#include "roulette/unity_roulette_widget.h"

#include "audio/audio.h"
#include "device/vibration.h"
#include "engine/application.h"
#include "engine/scene.h"
#include "register_parts.h"

namespace Vandrel::Ui::Roulette {
namespace {

constexpr float DegreesPerSecond = 1080;  // of a spin without an aim; one with an aim begins as fast

}  // namespace

void RouletteSlotWidget::SetImage(const Sprite& picture) {
    if (!_changeRawImage) return;
    _image->SetPicture(picture);
    _image->Object()->SetActive(bool(picture));
}

void RouletteSlotWidget::SetAmount(const std::string& value) {
    if (!_amountContainer || !_amountText) return;
    _amountText->SetValue(value);
    _amountContainer->SetActive(!value.empty());
}

Observable<Unit> RouletteSlotWidget::PlaySelectAnimation() {
    return Timer(TimeSpan::FromSeconds(1)).DoOnSubscribe([animator = _animator] { animator->SetTrigger("select"); });
}

void UnityRouletteWidget::Setup(std::shared_ptr<Audio::IAudioContext> soundPlayer) {
    _soundPlayer = std::move(soundPlayer);
    _ticking.Clear();
    _wheel->Ticks().Subscribe(_ticking, [this](bool left) {
        if (_ticker) _ticker->Tick(left);
        Device::VibrationService::Vibrate(Device::VibrationType::VIBRATION_SELECTION);
        Play(_tickSound);
    });
}

void UnityRouletteWidget::Play(const std::string& clip) {
    if (_soundPlayer) _soundPlayer->PlaySfx(clip);
}

void UnityRouletteWidget::SetSpinButtonEnabled(bool value) {
    if (_button) _button->SetInteractable(value);
    if (_text) _text->Object()->SetActive(value);  // a locked button says nothing, unless it's told to
}

void UnityRouletteWidget::SetSpinText(bool value) {
    if (!_text) return;
    _text->Object()->SetActive(true);
    _text->RefreshByPositionWithKey(value ? "TID_spin" : "TID_waiting", {});
}

Observable<SpinDirection> UnityRouletteWidget::OnSpinInput() {
    if (!_button) return _wheel->OnSwipe();
    return Merge(_wheel->OnSwipe(), _button->Clicked().Select([] { return SpinDirection::Clockwise; })).Where([button = _button] {
        return button->Interactable();
    });
}

void UnityRouletteWidget::BeginSpin(bool playSpinSound) {
    if (playSpinSound) Play(_spinSound);
    if (_animator) _animator->SetTrigger("spinAnimation");
}

Observable<Unit> UnityRouletteWidget::SpinTo(int slotIndex, float landingAngle, TimeSpan duration, bool playSpinSound) {
    const Ref<RouletteSlotWidget> slot = _slots.at(std::size_t(slotIndex));
    return _wheel->TurnTo(landingAngle, duration)
        .DoOnSubscribe([this, playSpinSound] { BeginSpin(playSpinSound); })
        .TakeLast()
        .SelectMany([this, slot] {
            Play(slot->GetSound());
            return slot->PlaySelectAnimation();
        })
        .BoundTo(*this);
}

Observable<Unit> UnityRouletteWidget::StartSpin() {
    return EveryUpdate()
        .DoOnSubscribe([this] { BeginSpin(true); })
        .Do([this] { _wheel->SetAngle(_wheel->Angle() - DegreesPerSecond * Application::DeltaTime()); })
        .Where([] { return false; })
        .AsUnit()
        .BoundTo(*this);
}

void RegisterRouletteWidget() {
    Classes::Component<Spinable>("Spinable");
    Classes::Component<Portholes>("Portholes");
    Classes::Component<RouletteTicker>("RouletteTicker");
    Classes::Component<RouletteSlotWidget>("RouletteSlotWidget");
    Classes::Component<UnityRouletteWidget>("UnityRouletteWidget");
}

}  // namespace Vandrel::Ui::Roulette
