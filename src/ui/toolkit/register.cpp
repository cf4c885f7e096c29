#include "engine/scene.h"
#include "register_parts.h"
#include "toolkit/closes_up.h"
#include "toolkit/overlays.h"
#include "ui/fading_panel.h"
#include "ui/popup_display_handler.h"
#include "ui/safe_area.h"
#include "widgets/bay.h"
#include "widgets/countdowns.h"
#include "widgets/feedback.h"
#include "widgets/spinner_loader.h"
#include "widgets/tooltip.h"

namespace Vandrel::Ui {

void RegisterWidgets() {
    Roulette::RegisterRouletteWidget();
    Classes::Component<SafeAreaUtils::SafeAreaFixer>("SafeAreaFixer");
    Classes::Component<SafeAreaUtils::SimulateSafeArea>("SimulateSafeArea");
    Classes::Component<Bay>("Bay");
    Classes::Component<FadingPanel>("FadingPanel");
    Classes::Component<PopupDisplayHandler>("PopupDisplayHandler");
    Classes::Component<SpinnerLoaderView>("SpinnerLoaderView");
    Classes::Component<UnityCountdownWidget>("CountdownWidget");
    Classes::Component<NoAdsTimerWidget>("NoAdsTimerWidget");
    Classes::Component<ButtonClickFeedback>("ButtonClickFeedback");
    Classes::Component<PressedByEnter>("PressedByEnter");
    Classes::Component<Tooltip>("Tooltip");
    Classes::Component<ClosesUp>("ClosesUp");
    Classes::Component<HudFPS>("HudFPS");
    Classes::Component<ProfileOnScreen>("ProfileOnScreen");
}

}  // namespace Vandrel::Ui
