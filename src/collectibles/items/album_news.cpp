#include "items/album_news.h"

#include "backend/player_prefs.h"
#include "items/collectible_widget.h"

namespace Vandrel::Collectibles {
namespace {

constexpr const char* Seen = "album_seen";  // ids, each with a comma before and after it

}  // namespace

void AlbumNews::Take(const CollectibleService::Items& items) {
    _items = items;
    _changed.OnNext();
}

void AlbumNews::Forget() { Take({}); }

void AlbumNews::LookAt(const std::string& itemId) {
    const std::string seen = _prefs->GetString(Seen, ",");
    if (seen.find("," + itemId + ",") != std::string::npos) return;
    _prefs->Set(Seen, seen + itemId + ",");
    _changed.OnNext();
}

bool AlbumNews::IsNew(const CollectibleItem& item) const {
    const bool fromTheStart = item.ID == DefaultPawn || item.ID == DefaultFrame;
    const bool isOnAPage = Exists(item.ID) || item.ID.starts_with("roulette-");  // nobody could look at anything else
    return item.IsUnlocked() && isOnAPage && !fromTheStart && _prefs->GetString(Seen, ",").find("," + item.ID + ",") == std::string::npos;
}

bool AlbumNews::IsNew(const std::string& itemId) const {
    for (const auto& [type, collection] : _items)
        for (const CollectibleItem& item : collection.Items)
            if (item.ID == itemId) return IsNew(item);
    return false;
}

int AlbumNews::Count(const std::string& type) const {
    const auto collection = _items.find(type);
    if (collection == _items.end()) return 0;
    const std::vector<CollectibleItem>& items = collection->second.Items;
    return int(std::count_if(items.begin(), items.end(), [this](const CollectibleItem& item) { return IsNew(item); }));
}

}  // namespace Vandrel::Collectibles
