#include "foundation/wiring.h"
#include "ui/parts.h"
#include "wiring.h"

namespace Vandrel {
namespace {

const Wiring ui("ui", [] {
    using namespace Ui;
    RegisterPopups();
    RegisterLoading();
    Singleton<IMessagePopup>(ServiceProvider::MessagePopup, MakeMessagePopup);
    Singleton<ILoadingSpinner>(ServiceProvider::LoadingSpinner, MakeLoadingSpinner);
    Singleton<Shell::INavigateToLoading>(ActionsProvider::NavigateToLoading, MakeNavigateToLoading);
});

}  // namespace
}  // namespace Vandrel
