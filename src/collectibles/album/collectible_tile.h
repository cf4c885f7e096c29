#pragma once

#include "engine/toggle.h"
#include "engine/variants.h"
#include "items/collectible_preview.h"

namespace Vandrel::Collectibles {

// A piece on a page of the album, to be chosen.
class CollectibleTileWidget final : public Component {
public:
    Observable<Ref<ICollectibleWidget>> Load(const CollectibleItem& item, PreviewStatus status);
    void SetStatus(PreviewStatus status);
    void ShowNew(bool isNew) { _badge->SetActive(isNew); }
    Observable<Unit> OnSelected() const {
        return _toggle->Changed().Where([](bool on) { return on; }).AsUnit();
    }
    Ref<Toggle> GetToggle() const { return _toggle; }

private:
    Ref<Toggle> _toggle = Field("toggle", &_toggle);
    Ref<CollectiblePreviewResolverView> _preview = Field("preview", &_preview);
    std::vector<Ref<Variants>> _looks = Field("looks", &_looks);  // beneath and above the figure; Locked, Unlocked, Equipped
    Ref<SceneObject> _badge = Field("badge", &_badge);
};

}  // namespace Vandrel::Collectibles
