#include "events/events_view.h"

#include "ads/ads_provider.h"
#include "backend/feature.h"
#include "backend/server_time.h"
#include "localisation_audio_ui/timer.h"
#include "shell/event_bus.h"

namespace Vandrel::Ui {

void UnityEventsView::DidAppear() {
    ServiceProvider::AdsProvider()->Hide(Ads::AdsSpaceId::DashboardBanner);
    btnTempleTrial->Clicked().Subscribe(Appearance(), [] { ServiceProvider::QlvEventBus()->Publish(EventsTempleTrialButtonTapped{}); });
    Timer(TimeSpan::Zero(), TimeSpan::FromSeconds(1)).Subscribe(Appearance(), [this, timer = ServiceProvider::TempleTrialTimer()] {
        SetTempleTrialRemainingTime(timer->GetRemainingTime());
    });
}

void UnityEventsView::SetTempleTrialRemainingTime(TimeSpan remainingTime) {
    templeTrialTimer->SetValue(Timing::StringTimeFormatter::FormatToHoursMinutesAndSeconds(remainingTime));
}

TimeSpan TempleTrialTimerAdapter::GetRemainingTime() {
    const TimeSpan left = TimeSpan::FromHours(_feature->TempleTrialResetTimeInHours()) - _time->Now().TimeOfDay();
    return left > TimeSpan::Zero() ? left : left + TimeSpan::FromDays(1);
}

}  // namespace Vandrel::Ui
