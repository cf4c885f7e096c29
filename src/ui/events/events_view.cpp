#include "events/events_view.h"

#include "ads/ads_provider.h"
#include "shell/messages.h"
#include "texts/timer.h"

namespace Vandrel::Ui {

void UnityEventsView::DidAppear() {
    _ads->Hide(Ads::AdsSpaceId::DashboardBanner);
    btnTempleTrial->Clicked().Subscribe(Appearance(), [] { MessageBroker::Default().Publish(EventsTempleTrialButtonTapped{}); });
    Timer(TimeSpan::Zero(), TimeSpan::FromSeconds(1)).Subscribe(Appearance(), [this] {
        SetTempleTrialRemainingTime(_timer->GetRemainingTime());
        SetTempleTrialSolved(_timer->IsSolved());
    });
}

void UnityEventsView::SetTempleTrialRemainingTime(TimeSpan remainingTime) {
    templeTrialTimer->SetValue(Timing::StringTimeFormatter::FormatToHoursMinutesAndSeconds(remainingTime));
}

void UnityEventsView::SetTempleTrialSolved(bool solved) {
    for (const Ref<SceneObject>& part : whileOpen) part->SetActive(!solved);
    for (const Ref<SceneObject>& part : onceSolved) part->SetActive(solved);
}

}  // namespace Vandrel::Ui
