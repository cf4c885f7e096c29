#pragma once

#include "engine/button.h"
#include "engine/graphics.h"
#include "shell/view.h"
#include "ui/events.h"

namespace Vandrel {
class IFeature;
class ITimeProvider;
}  // namespace Vandrel

namespace Vandrel::Ui {

// The tab with the day's challenge. Who hears that it is wanted opens it.
class UnityEventsView final : public Shell::UnityView {
public:
    void SetTempleTrialRemainingTime(TimeSpan remainingTime);

protected:
    void DidAppear() override;

private:
    Ref<Button> btnTempleTrial = Field("templeTrial", &btnTempleTrial);
    Ref<Text> templeTrialTimer = Field("timer", &templeTrialTimer);
};

// The reset hour is one of the player's own day.
class TempleTrialTimerAdapter final : public ITempleTrialTimerGateway {
public:
    TempleTrialTimerAdapter(std::shared_ptr<ITimeProvider> time, std::shared_ptr<IFeature> feature)
        : _time(std::move(time)), _feature(std::move(feature)) {}
    TimeSpan GetRemainingTime() override;

private:
    std::shared_ptr<ITimeProvider> _time;
    std::shared_ptr<IFeature> _feature;
};

}  // namespace Vandrel::Ui
