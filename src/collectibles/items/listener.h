#pragma once

#include "items/album_news.h"
#include "users/avatar.h"

namespace Vandrel {
class INotifyEvent;
namespace Analytics {
class IEventTagger;
}
}  // namespace Vandrel

namespace Vandrel::Collectibles {

// What follows from pieces that are won and put on: others see the new frame, the board knows the pawn, the analytics hear
// of both.
class CollectiblesEventListener {
public:
    struct Parts {
        std::shared_ptr<CollectibleService> items;
        std::shared_ptr<AlbumNews> news;
        std::shared_ptr<Users::IProfileService> profiles;
        std::shared_ptr<IPlayerPrefs> prefs;
        std::shared_ptr<Analytics::IEventTagger> tagger;
        std::shared_ptr<INotifyEvent> notifyEvent;
        std::function<std::string()> currentUser;
    };
    explicit CollectiblesEventListener(Parts parts);

private:
    void Equipped(const CollectibleItem& item);

    Parts _parts;
    Lifetime _life;
};

}  // namespace Vandrel::Collectibles
