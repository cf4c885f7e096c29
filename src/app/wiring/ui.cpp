#include "foundation/wiring.h"
#include "ui/parts.h"
#include "wiring.h"

namespace Vandrel {
namespace {

const Wiring ui("ui", [] {
    using namespace Ui;
    RegisterPopups();
    RegisterLoading();
    RegisterHome();
    RegisterSettings();
    RegisterWidgets();
    RegisterLevelPopups();
    RegisterTutorials();
    RegisterNarrativeSlides();
    Singleton<IMessagePopup>(ServiceProvider::MessagePopup, MakeMessagePopup);
    Singleton<ILoadingSpinner>(ServiceProvider::LoadingSpinner, MakeLoadingSpinner);
    Singleton<Shell::INavigateToLoading>(ActionsProvider::NavigateToLoading, MakeNavigateToLoading);
    Singleton<Shell::INavigateToHome>(ActionsProvider::NavigateToHome, MakeNavigateToHome);
    Singleton<IOpenSettings>(ActionsProvider::OpenSettings, MakeOpenSettings);
    Singleton<Board::ICartridgeHostAudio>(ServiceProvider::HostAudio, MakeHostAudio);
    Singleton<ITempleTrialTimerGateway>(ServiceProvider::TempleTrialTimer, MakeTempleTrialTimer);
});

}  // namespace
}  // namespace Vandrel
