#pragma once

#include "foundation/event.h"

namespace Vandrel::Collectibles {

// What the analytics hear of the album.
class CollectiblesEvents {
public:
    static EventPtr NavigateToInventory(const std::string& referral, const std::string& startingTab);
    static EventPtr ChangeInventoryTab(const std::string& startingTab);
    static EventPtr CollectibleEquipped(const std::string& type, const std::string& currentId);
};

}  // namespace Vandrel::Collectibles
