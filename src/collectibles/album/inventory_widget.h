#pragma once

#include "album/collectible_tile.h"
#include "album/inventory_header.h"
#include "engine/scroll_view.h"

namespace Vandrel::Shell {
class IErrorPopupProvider;
}

namespace Vandrel::Collectibles {

class AlbumNews;
class CollectibleService;
class CollectiblesInventoryPresenter;

struct CollectiblesInventoryParts {
    std::shared_ptr<CollectibleService> items;
    std::shared_ptr<AlbumNews> news;
    std::shared_ptr<Shell::IErrorPopupProvider> errors;
    std::function<std::string()> currentUser;
    std::function<void(const std::string& type)> visited;
};

// All pieces of one type: the chosen one above, the others on the page.
class CollectiblesInventoryWidget final : public Component {
public:
    void SetParts(std::function<CollectiblesInventoryParts()> parts) { _parts = std::move(parts); }
    void Open(const Maybe<std::string>& itemId);  // at that piece, or at the one that is worn
    void Close();

    const std::string& Type() const { return _type; }
    Ref<CollectibleInventoryHeaderWidget> Header() const { return _header; }
    Ref<CollectibleTileWidget> AddPreview();
    void SetUnlockedItemsCount(int unlocked, int total);
    void ShowSpinner(bool shown) { _spinner->SetActive(shown); }  // comes after a moment

private:
    void OnDestroyed() override { _presenter.reset(); }

    std::string _type = Field("type", &_type);
    Ref<CollectibleInventoryHeaderWidget> _header = Field("header", &_header);
    TemplateRef _previewTemplate = Field("previewTemplate", &_previewTemplate);
    Ref<ToggleGroup> _previewsContainer = Field("previewsContainer", &_previewsContainer);
    Ref<ScrollView> _scrollRect = Field("scrollRect", &_scrollRect);
    Ref<Translation::ParameterizedLocalizedText> _unlockedItemsCount = Field("unlockedItemsCount", &_unlockedItemsCount);
    Ref<SceneObject> _spinner = Field("spinner", &_spinner);

    std::function<CollectiblesInventoryParts()> _parts;
    std::shared_ptr<CollectiblesInventoryPresenter> _presenter;  // of this visit
};

}  // namespace Vandrel::Collectibles
