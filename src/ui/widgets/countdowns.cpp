#include "widgets/countdowns.h"

#include "streams/scheduler.h"
#include "texts/timer.h"

namespace Vandrel::Ui {

void UnityCountdownWidget::Begin(double remainingSeconds) {
    _running.Clear();
    StartCountDown(remainingSeconds).Subscribe(_running);
}

Observable<Unit> UnityCountdownWidget::StartCountDown(double remainingSeconds) {
    const TimeSpan end = Clock::Now() + TimeSpan::FromSeconds(remainingSeconds);
    DisplayRemainingTime(std::max(0.0, remainingSeconds));
    return EveryUpdate()
        .Select([end] { return (end - Clock::Now()).TotalSeconds(); })
        .TakeWhile([](double left) { return left > 0; })
        .Do([this](double left) { DisplayRemainingTime(left); })
        .AsUnit()
        .TakeLast()
        .DefaultIfEmpty()
        .Do([this] { DisplayRemainingTime(0); })
        .BoundTo(*this);
}

void UnityCountdownWidget::DisplayRemainingTime(double remainingSeconds) {
    using Timing::StringTimeFormatter;
    const TimeSpan left = TimeSpan::FromSeconds(remainingSeconds);
    const bool isShort = _withoutHours && left < TimeSpan::FromHours(1);
    _text->SetValue(isShort ? StringTimeFormatter::FormatToHoursMinutesAndSeconds(left, true)
                            : StringTimeFormatter::Format(left, _daysTranslationId));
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
