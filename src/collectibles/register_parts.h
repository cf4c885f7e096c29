#pragma once

namespace Vandrel::Collectibles {

void RegisterTopics();
void RegisterAlbum();

}  // namespace Vandrel::Collectibles

namespace Vandrel::Friends {

class FriendsService;

void RegisterFriends();
void RegisterFriendsWidgets();  // which no screen has
std::shared_ptr<FriendsService> Service();

}  // namespace Vandrel::Friends
