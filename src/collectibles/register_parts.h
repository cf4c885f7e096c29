#pragma once

namespace Vandrel::Collectibles {

void RegisterTopics();
void RegisterAlbum();

}  // namespace Vandrel::Collectibles

namespace Vandrel::Friends {

void RegisterFriends();

}  // namespace Vandrel::Friends
