#pragma once

namespace Vandrel::Friends {

void RegisterFriends();

}  // namespace Vandrel::Friends
