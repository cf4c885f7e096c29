#include "views/screen/exit_game_popup.h"

#include "engine/application.h"
#include "foundation/scene_extensions.h"

namespace Vandrel::Board {

void ExitGamePopupView::Show() {
    Object()->SetAsLastSibling();
    _popup->Show();
}

void ExitGamePopupView::OnEnabled() {
    _closing = false;
    _confirmButton->Clicked().Take(1).Subscribe(_shown, [] { Application::Quit(); });
    _cancelButton->Clicked().Subscribe(_shown, [this] { Close(); });
    SubscribeToNativeBack(Object(), [this] { Close(); });
}

void ExitGamePopupView::Close() {
    if (std::exchange(_closing, true)) return;
    _popup->Close().Subscribe(_shown);
}

}  // namespace Vandrel::Board
