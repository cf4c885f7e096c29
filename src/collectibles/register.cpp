#include "collectibles/register.h"

#include "register_parts.h"

namespace Vandrel::Collectibles {

void RegisterCollectibles() {
    RegisterTopics();
    RegisterAlbum();
    Friends::RegisterFriends();
    Friends::RegisterFriendsWidgets();
}

}  // namespace Vandrel::Collectibles
