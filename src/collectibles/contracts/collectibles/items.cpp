#include "collectibles/items.h"

#include "engine/resources.h"

namespace Vandrel::Collectibles {

std::string CollectibleTypes::GetTypeFromString(const std::string& itemId) {
    const std::string type = itemId.substr(0, itemId.find('_'));
    if (type != Pawn && type != Frame) throw std::invalid_argument("Unknown collectible type: " + itemId);
    return type;
}

bool Exists(const std::string& itemId) {
    const bool isPiece = itemId.starts_with("pawn_") || itemId.starts_with("frame_");
    return isPiece && Resources::HasTemplate("Collectibles/" + itemId);
}

}  // namespace Vandrel::Collectibles
