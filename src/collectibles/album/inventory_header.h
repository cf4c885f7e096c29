#pragma once

#include "engine/button.h"
#include "engine/variants.h"
#include "items/collectible_preview.h"
#include "texts/localized_text.h"

namespace Vandrel::Collectibles {

// The chosen piece, large, with its name, what it says for itself, and the button that puts it on.
class CollectibleInventoryHeaderWidget final : public Component {
public:
    void SetSelectedItem(const CollectibleItem& item, PreviewStatus status);
    void SetStatus(PreviewStatus status);
    void Cheer();
    Observable<Unit> OnEquippedClicked() const { return _equip->Clicked(); }
    void OnDisabled() override { _shown.clear(); }

private:
    void Show(const CollectibleItem& item, PreviewStatus status);
    void SaysHowToWin(const CollectibleItem& item);

    Ref<CollectiblePreviewResolverView> _preview = Field("preview", &_preview);
    Ref<Translation::ParameterizedLocalizedText> _title = Field("title", &_title);
    Ref<Translation::ParameterizedLocalizedText> _says = Field("says", &_says);
    Ref<Variants> _buttons = Field("buttons", &_buttons);  // Locked, Unlocked, Equipped
    Ref<Button> _equip = Field("equip", &_equip);
    Ref<Animator> _animator = Field("animator", &_animator);
    AwaitedStates _awaited{this, &_animator, {"Out"}};

    std::string _shown;  // its id
    Disposer _changing;
};

}  // namespace Vandrel::Collectibles
