#pragma once

#include "collectibles/news.h"
#include "items/collectible_service.h"

namespace Vandrel {
class IPlayerPrefs;
}

namespace Vandrel::Collectibles {

class AlbumNews final : public IAlbumNews {
public:
    explicit AlbumNews(std::shared_ptr<IPlayerPrefs> prefs) : _prefs(std::move(prefs)) {}

    void Take(const CollectibleService::Items& items);  // all that the player has now
    void Forget();
    void LookAt(const std::string& itemId) override;
    bool IsNew(const std::string& itemId) const override;
    bool IsNew(const CollectibleItem& item) const;
    int Count(const std::string& type) const;
    Observable<Unit> Changed() const { return _changed; }

private:
    std::shared_ptr<IPlayerPrefs> _prefs;
    CollectibleService::Items _items;
    Subject<Unit> _changed;
};

}  // namespace Vandrel::Collectibles
