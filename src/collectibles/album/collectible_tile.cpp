#include "album/collectible_tile.h"

#include "engine/application.h"

namespace Vandrel::Collectibles {

Observable<Ref<ICollectibleWidget>> CollectibleTileWidget::Load(const CollectibleItem& item, PreviewStatus status) {
    Object()->SetName(item.ID);
    SetStatus(status);
    return _preview->Load(item.ID, status, item.Type).Do([this, status] {
        if (status != PreviewStatus::Locked) _preview->Shown()->Breathe(float(Random::Real()));
    });
}

void CollectibleTileWidget::SetStatus(PreviewStatus status) {
    constexpr const char* names[] = {"Locked", "Unlocked", "Equipped"};
    for (const Ref<Variants>& look : _looks) look->Show(names[std::size_t(status)]);
}

}  // namespace Vandrel::Collectibles
