#pragma once

#include "engine/button.h"
#include "engine/graphics.h"
#include "shell/view.h"
#include "ui/events.h"

namespace Vandrel::Ads {
class IAdsProvider;
}

namespace Vandrel::Ui {

// The tab with the day's challenge. Who hears that it is wanted opens it.
class UnityEventsView final : public Shell::UnityView {
public:
    void Provide(std::shared_ptr<ITempleTrialTimerGateway> timer, std::shared_ptr<Ads::IAdsProvider> ads) {
        _timer = std::move(timer);
        _ads = std::move(ads);
    }
    void SetTempleTrialRemainingTime(TimeSpan remainingTime);
    void SetTempleTrialSolved(bool solved);

protected:
    void DidAppear() override;

private:
    Ref<Button> btnTempleTrial = Field("templeTrial", &btnTempleTrial);
    Ref<Text> templeTrialTimer = Field("timer", &templeTrialTimer);
    std::vector<Ref<SceneObject>> whileOpen = Field("open", &whileOpen), onceSolved = Field("solved", &onceSolved);
    std::shared_ptr<ITempleTrialTimerGateway> _timer;
    std::shared_ptr<Ads::IAdsProvider> _ads;
};

}  // namespace Vandrel::Ui
