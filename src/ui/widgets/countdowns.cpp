#include "widgets/countdowns.h"

#include "localisation_audio_ui/timer.h"

namespace Vandrel::Ui {

void UnityCountdownWidget::Begin(double remainingSeconds) {
    _running.Clear();
    StartCountDown(remainingSeconds).Subscribe(_running);
}

Observable<Unit> UnityCountdownWidget::StartCountDown(double remainingSeconds) {
    DisplayRemainingTime(std::max(0.0, remainingSeconds));
    return Timing::StartCount(TimeSpan::FromSeconds(std::max(0.0, remainingSeconds)), true)
        .Do([this](TimeSpan left) { DisplayRemainingTime(left.TotalSeconds()); })
        .AsUnit()
        .TakeLast()
        .DefaultIfEmpty()
        .Do([this] { DisplayRemainingTime(0); })
        .BoundTo(*this);
}

void UnityCountdownWidget::DisplayRemainingTime(double remainingSeconds) {
    _text->SetValue(Timing::StringTimeFormatter::Format(TimeSpan::FromSeconds(remainingSeconds), _daysTranslationId));
}

void NoAdsTimerWidget::ShowTimer(TimeSpan timeSpan) {
    const bool forEver = timeSpan > TimeSpan::FromDays(365);
    _running.Clear();
    unlimited->SetActive(forEver);
    timer->Object()->SetActive(!forEver);
    content->SetActive(true);
    if (!forEver) timer->StartCountDown(timeSpan.TotalSeconds()).Subscribe(_running, [this] { Hide(); });
}

void NoAdsTimerWidget::Hide() {
    _running.Clear();
    content->SetActive(false);
}

}  // namespace Vandrel::Ui
