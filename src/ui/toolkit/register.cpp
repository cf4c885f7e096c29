#include "engine/scene.h"
#include "register_parts.h"
#include "toolkit/closes_up.h"
#include "toolkit/flow_layout.h"
#include "toolkit/lists.h"
#include "toolkit/overlays.h"
#include "toolkit/visibility.h"
#include "widgets/bay.h"
#include "widgets/countdowns.h"
#include "widgets/facebook_login.h"
#include "widgets/feedback.h"
#include "widgets/idle_shake.h"
#include "ui/popup_display_handler.h"
#include "ui/safe_area.h"
#include "widgets/pointers.h"
#include "widgets/spinner_loader.h"
#include "widgets/strikes.h"

namespace Vandrel::Ui {

void RegisterWidgets() {
    Roulette::RegisterRouletteWidget();
    RegisterKeyboard();
    RegisterEffects();
    Classes::Component<SafeAreaUtils::SafeAreaFixer>("SafeAreaFixer");
    Classes::Component<SafeAreaUtils::SimulateSafeArea>("SimulateSafeArea");
    Classes::Component<Bay>("Bay");
    Classes::Component<PopupDisplayHandler>("PopupDisplayHandler");
    Classes::Component<SpinnerLoaderView>("SpinnerLoaderView");
    Classes::Component<UnityCountdownWidget>("CountdownWidget");
    Classes::Component<NoAdsTimerWidget>("NoAdsTimerWidget");
    Classes::Component<FacebookLoginWidget>("FacebookLoginWidget");
    Classes::Component<ButtonClickFeedback>("ButtonClickFeedback");
    Classes::Component<PressedByEnter>("PressedByEnter");
    Classes::Component<ButtonAudioFeedback>("ButtonAudioFeedback");
    Classes::Component<PopupAudioFeedback>("PopupAudioFeedback");
    Classes::Component<SimpleVfx>("SimpleVfx");
    Classes::Component<ParticlesPlayer>("ParticlesPlayer");
    Classes::Component<IdleShakeAnimation>("IdleShakeAnimation");
    Classes::Component<Tooltip>("Tooltip");
    Classes::Component<HightlightParenter>("HightlightParenter");
    Classes::Component<ToggleObjectActiveState>("ToggleObjectActiveState");
    Classes::Component<BlendRotationByAnimatorParameter>("BlendRotationByAnimatorParameter");
    Classes::Component<ToggleWithStates>("ToggleWithStates");
    Classes::Component<StrikeView>("StrikeView");
    Classes::Component<StrikesContainerView>("StrikesContainerView");
    Classes::Component<LocalizedLogoView>("LocalizedLogoView");
    Classes::Component<ButtonClickThreshold>("ButtonClickThreshold");
    Classes::Component<ListTrinketHolder>("ListTrinketHolder");
    Classes::Component<ClosesUp>("ClosesUp");
    Classes::Component<FlowLayoutGroup>("FlowLayoutGroup");
    Classes::Component<UnityItemLayoutsView>("ItemLayoutsView");
    Classes::Component<UnityVerticalRefrescableScroll>("VerticalRefrescableScroll");
    Classes::Component<PageIndexBehaviour>("PageIndex");
    Classes::Component<SwipeDetector>("SwipeDetector");
    Classes::Component<RandomAnimationLoopPlayer>("RandomAnimationLoopPlayer");
    Classes::Component<DisableGameObjectOnHidden>("DisableOnHidden");
    Classes::Component<HudFPS>("HudFPS");
    Classes::Component<ProfileOnScreen>("ProfileOnScreen");
}

}  // namespace Vandrel::Ui
