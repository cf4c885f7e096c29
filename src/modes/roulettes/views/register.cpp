#include "engine/scene.h"
#include "roulettes/views/roulette_view.h"
#include "roulettes/views/test_load_roulette.h"

namespace Vandrel::Modes::Roulettes {

void RegisterRouletteViews() {
    Classes::Component<RouletteView>("RouletteView");
    Classes::Component<CategoryFeedbackView>("CategoryFeedbackView");
    Classes::Component<LegacyWheelView>("LegacyWheelView");
    Classes::Component<ReSpinView>("ReSpinView");
    Classes::Component<ConfirmationPopUpView>("ConfirmationPopUpView");
    Classes::Component<CategorySelectionPopUp>("CategorySelectionPopUp");
    Classes::Component<TopicButton>("TopicButton");
    Classes::Component<RouletteMissionRewardView>("RouletteMissionRewardView");
    Classes::Component<TempleRouletteMissionRewardView>("TempleRouletteMissionRewardView");
    Classes::Component<RoulettesInventoryView>("RoulettesInventoryView");
    Classes::Component<UnityRoulettePreviewWidget>("UnityRoulettePreviewWidget");
    Classes::Component<TestLoadRoulette>("TestLoadRoulette");
}

}  // namespace Vandrel::Modes::Roulettes
