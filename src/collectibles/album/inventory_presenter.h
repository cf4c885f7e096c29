#pragma once

#include "album/inventory_widget.h"
#include "streams/subject.h"

namespace Vandrel::Collectibles {

// One visit to a page of the album.
class CollectiblesInventoryPresenter {
public:
    CollectiblesInventoryPresenter(Ref<CollectiblesInventoryWidget> widget, CollectiblesInventoryParts parts, Maybe<std::string> startingItem);

private:
    struct Loaded {
        CollectibleItem item;
        Ref<CollectibleTileWidget> tile;  // absent until its turn comes, or if there is none
    };
    void Load();
    void HandleError(const std::exception_ptr& error);
    void Show(const std::vector<CollectibleItem>& items);
    void AddTile(std::size_t index);
    void Select(const CollectibleItem& item);
    void Equip();
    void ShowWorn(const std::string& id);
    PreviewStatus StatusOf(const CollectibleItem& item) const;

    Ref<CollectiblesInventoryWidget> _widget;
    CollectiblesInventoryParts _parts;
    Maybe<std::string> _startingItem;
    std::string _worn;
    std::vector<Loaded> _loadedItems;
    Maybe<CollectibleItem> _selected;
    bool _told = false;  // that the list can't be had
    Subject<Unit> _retry;
    Lifetime _life;
};

}  // namespace Vandrel::Collectibles
