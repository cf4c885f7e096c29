#pragma once

#include "engine/button.h"
#include "engine/graphics.h"
#include "shell/view.h"
#include "ui/events.h"

namespace Vandrel::Ui {

// The tab with the day's challenge. Who hears that it is wanted opens it.
class UnityEventsView final : public Shell::UnityView {
public:
    void SetTempleTrialRemainingTime(TimeSpan remainingTime);
    void SetTempleTrialSolved(bool solved);

protected:
    void DidAppear() override;

private:
    Ref<Button> btnTempleTrial = Field("templeTrial", &btnTempleTrial);
    Ref<Text> templeTrialTimer = Field("timer", &templeTrialTimer);
    std::vector<Ref<SceneObject>> whileOpen = Field("open", &whileOpen), onceSolved = Field("solved", &onceSolved);
};

}  // namespace Vandrel::Ui
