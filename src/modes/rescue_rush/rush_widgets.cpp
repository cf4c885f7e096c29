#include "rescue_rush/rush_widgets.h"

#include "audio/audio.h"
#include "audio/clip_names.h"
#include "engine/object.h"
#include "engine/resources.h"
#include "streams/scheduler.h"

namespace Vandrel::Modes::RescueRush {

namespace Clips = Audio::ClipNames;

void TimerView::UpdateTime(int seconds) {
    _timerLabel->SetValue(std::to_string(seconds));
    _hand->SetFill(float(std::clamp(seconds / std::max(1.0, _max), 0.0, 1.0)));
    SetLowOnTime(seconds <= _lowTimerInSeconds);
    if (_isLowOnTime) Audio::PlaySfx(Clips::LOW_ON_TIME_TICK_SFX);
}

void TimerView::SetLowOnTime(bool low) {
    if (std::exchange(_isLowOnTime, low) == low) return;
    _animator->SetBool("lowOnTime", low);
    _hand->SetPicture({low ? "ui/clock-hand-low" : "ui/clock-hand"});
    _timerLabel->SetRing(Resources::PaletteColour(low ? "danger.edge" : "ink"));
}

void TimerView::ShowChange(const std::string& text, const char* trigger, const char* ring) {
    _timerUpdateLabel->SetValue(text);
    _timerUpdateLabel->SetRing(Resources::PaletteColour(ring));
    _labelAnimator->SetTrigger(trigger);
}

void TimerView::IncreaseTime(int amount) {
    ShowChange("+" + std::to_string(amount), "positive", "primary.edge");
    Audio::PlaySfx(Clips::RUSH_ADDS_TIME_SFX);
}

void TimerView::DecreaseTime(int amount) {
    ShowChange("-" + std::to_string(amount), "negative", "danger.edge");
    Audio::PlaySfx(Clips::RUSH_LOOSES_TIME_SFX);
}

void SkipQuestionButton::OnCreated() {
    _button->Clicked().Subscribe(*this, [this] {
        Charge();
        _onClick.OnNext();
    });
}

void SkipQuestionButton::Charge() {
    _isCharged = false;
    Show();
    _ready->SetActive(false);
    _charging->SetActive(true);
    const TimeSpan start = Clock::Now();
    EveryUpdate()
        .Select([start] { return Clock::Now() - start; })
        .TakeWhile([this](TimeSpan passed) { return passed < _cooldownDuration; })
        .DoOnCompleted([this] {
            _isCharged = true;
            Show();
            _charging->SetActive(false);
            _ready->SetActive(true);
            if (Object()->ActiveInScene()) Audio::PlaySfx(Clips::RUSH_PASS_CHARGE_SFX);
        })
        .Subscribe(_chargingTime, [this](TimeSpan passed) { _charge->SetFill(float(passed.TotalSeconds() / _cooldownDuration.TotalSeconds())); });
}

}  // namespace Vandrel::Modes::RescueRush
