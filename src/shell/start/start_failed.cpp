#include "start/start_failed.h"

#include "engine/template.h"
#include "shell/canvases.h"

namespace Vandrel::Shell {

Observable<Unit> StartFailed::AskToTryAgain() {
    return Observable<Unit>::Defer([] {
        const Ref<StartFailed> screen = InstantiateAs<StartFailed>(Template<"Views/StartFailed">, CanvasUtilities::GetOrInstantiateLoaderCanvas());
        return screen->_again->Clicked().Take(1).Do([screen] { screen->Object()->Destroy(); });
    });
}

}  // namespace Vandrel::Shell
