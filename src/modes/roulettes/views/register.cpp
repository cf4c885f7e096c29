#include "audio/audio.h"
#include "engine/scene.h"
#include "modes/roulette_skins.h"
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
    Classes::Presenter<TempleRouletteMissionRewardView>([](const Ref<TempleRouletteMissionRewardView>& popup) -> std::shared_ptr<void> {
        popup->Provide(ServiceProvider::AudioContext());
        return nullptr;
    });
    Classes::Component<RoulettesInventoryView>("RoulettesInventoryView");
    Classes::Presenter<RoulettesInventoryView>([](const Ref<RoulettesInventoryView>& view) -> std::shared_ptr<void> {
        view->Provide([] { return *ServiceProvider::RouletteServices(); });
        return nullptr;
    });
    Classes::Component<UnityRoulettePreviewWidget>("UnityRoulettePreviewWidget");
    Classes::Component<TestLoadRoulette>("TestLoadRoulette");
    Classes::Presenter<TestLoadRoulette>([](const Ref<TestLoadRoulette>& demo) -> std::shared_ptr<void> {
        demo->Provide(ServiceProvider::EquippedRouletteWebRequestService(), ServiceProvider::AudioContext());
        return nullptr;
    });
}

}  // namespace Vandrel::Modes::Roulettes
