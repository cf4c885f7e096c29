#include "home/cartridge_view.h"

#include "economy/session_count.h"

namespace Vandrel::Ui {

void CartridgeView::DidLoad() {
    _presenter = std::make_unique<Board::CartridgePresenter>(Ref<Board::ICartridgeView>(this, PulseMark()), _gameMode, _referral, _adapters);
    _visits->AddOne();
}
void CartridgeView::DidAppear() { _presenter->OnStart(); }
void CartridgeView::OnDestroyed() {
    if (_presenter) _presenter->OnDestroy();
}

}  // namespace Vandrel::Ui
