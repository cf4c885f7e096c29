#include "album/inventory_widget.h"

#include "album/inventory_presenter.h"
#include "engine/scene.h"

namespace Vandrel::Collectibles {

void CollectiblesInventoryWidget::Open(const Maybe<std::string>& itemId) {
    Close();
    _scrollRect->SetVerticalPosition(1);
    _presenter = std::make_shared<CollectiblesInventoryPresenter>(Ref<CollectiblesInventoryWidget>(this), _parts(), itemId);
}

void CollectiblesInventoryWidget::Close() {
    _presenter.reset();
    _previewsContainer->Object()->DestroyChildren();
    ShowSpinner(false);
    _header->Object()->SetActive(false);  // until there is a piece to show
}

Ref<CollectibleTileWidget> CollectiblesInventoryWidget::AddPreview() {
    const Ref<CollectibleTileWidget> tile = Instantiate(_previewTemplate, _previewsContainer->Object())->Get<CollectibleTileWidget>();
    tile->GetToggle()->SetGroup(_previewsContainer);
    return tile;
}

void CollectiblesInventoryWidget::SetUnlockedItemsCount(int unlocked, int total) {
    _unlockedItemsCount->RefreshByPosition({std::to_string(unlocked), std::to_string(total)});
}

}  // namespace Vandrel::Collectibles
