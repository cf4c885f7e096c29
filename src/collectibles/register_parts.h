#pragma once

namespace Vandrel {
class PlatformServices;
}

namespace Vandrel::Collectibles {

void RegisterTopics();
void RegisterAlbum();

}  // namespace Vandrel::Collectibles

namespace Vandrel::Friends {

class FriendsService;

void RegisterFriends();
void RegisterFriendsWidgets();  // which no screen has
std::shared_ptr<FriendsService> Service();
// For somebody else than the player. The link is all but the code at its end; empty: the game's own.
std::shared_ptr<FriendsService> ServiceAt(std::shared_ptr<PlatformServices> platform, const std::string& invitationLink);

}  // namespace Vandrel::Friends
