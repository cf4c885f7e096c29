#pragma once

#include "engine/animator.h"
#include "engine/button.h"
#include "engine/graphics.h"
#include "streams/subject.h"

namespace Vandrel::Modes::RescueRush {

// The clock, with what an answer adds or takes.
class TimerView final : public Component {
public:
    void SetMaxTimerValue(double seconds) { _max = seconds; }
    void UpdateTime(int seconds);
    void IncreaseTime(int amount);
    void DecreaseTime(int amount);

private:
    void SetLowOnTime(bool low);
    void ShowChange(const std::string& text, const char* trigger, const char* ring);

    Ref<Text> _timerLabel = Field("timerLabel", &_timerLabel);
    Ref<Image> _hand = Field("hand", &_hand);
    Ref<Text> _timerUpdateLabel = Field("timerUpdateLabel", &_timerUpdateLabel, Ref<Text>());  // where answers change the time
    Ref<Animator> _animator = Field("animator", &_animator);
    Ref<Animator> _labelAnimator = Field("labelAnimator", &_labelAnimator, Ref<Animator>());
    int _lowTimerInSeconds = Field("lowTimerInSeconds", &_lowTimerInSeconds, 5);
    double _max = 1;
    bool _isLowOnTime = false;
};

// Another question instead of this one; then it has to charge.
class SkipQuestionButton final : public Component {
public:
    void Initialize(TimeSpan cooldownDuration) { _cooldownDuration = cooldownDuration; }
    void Enable() { _enabled = true, Show(); }
    void Disable() { _enabled = false, Show(); }
    Observable<Unit> OnClickAsObservable() { return _onClick; }

private:
    void OnCreated() override;
    void Charge();
    void Show() { _button->SetInteractable(_enabled && _isCharged); }

    Ref<Button> _button = Field("button", &_button);
    Ref<SceneObject> _ready = Field("ready", &_ready);
    Ref<SceneObject> _charging = Field("charging", &_charging);
    Ref<Image> _charge = Field("charge", &_charge);
    Subject<Unit> _onClick;
    TimeSpan _cooldownDuration = TimeSpan::FromSeconds(1);
    bool _isCharged = true, _enabled = true;
    Disposer _chargingTime;
};

}  // namespace Vandrel::Modes::RescueRush
