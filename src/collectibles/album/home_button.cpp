#include "album/home_button.h"

namespace Vandrel::Collectibles {

void CollectiblesButtonView::Provide(std::function<bool()> isWanted, std::function<void()> open) {
    _isWanted = std::move(isWanted);
    _bay->Tapped().Where([this] { return _isShown; }).Subscribe(*this, [open = std::move(open)] { open(); });
}

Observable<bool> CollectiblesButtonView::ShouldShow() {
    _isShown = _isWanted && _isWanted();
    return Observable<bool>::Return(_isShown);
}

}  // namespace Vandrel::Collectibles
