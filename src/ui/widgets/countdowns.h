#pragma once

#include "engine/graphics.h"
#include "ui/widgets.h"

namespace Vandrel::Ui {

class UnityCountdownWidget final : public Component, public ICountdownWidget {
public:
    void Begin(double remainingSeconds) override;
    Observable<Unit> StartCountDown(double remainingSeconds) override;
    void DisplayRemainingTime(double remainingSeconds);

private:
    std::string _daysTranslationId = Field("days", &_daysTranslationId, "TID_timer");
    bool _withoutHours = Field("withoutHours", &_withoutHours, false);  // in the last one: "29:59"
    Ref<Text> _text = Field("text", &_text);
    Disposer _running;
};

class NoAdsTimerWidget final : public Component, public INoAdsTimerWidget {
public:
    void OnEnabled() override { Hide(); }
    void OnDisabled() override { _running.Clear(); }
    void ShowTimer(TimeSpan timeSpan) override;
    void Hide() override;

private:
    Ref<SceneObject> content = Field("content", &content);
    Ref<SceneObject> unlimited = Field("unlimited", &unlimited);  // in place of the countdown when it is more than a year
    Ref<UnityCountdownWidget> timer = Field("timer", &timer);
    Disposer _running;
};

}  // namespace Vandrel::Ui
