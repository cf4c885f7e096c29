#include "collectibles/items.h"

namespace Vandrel::Collectibles {

std::string CollectibleTypes::GetTypeFromString(const std::string& itemId) {
    const std::string type = itemId.substr(0, itemId.find('_'));
    if (type != Pawn && type != Frame) throw std::invalid_argument("Unknown collectible type: " + itemId);
    return type;
}

}  // namespace Vandrel::Collectibles
