#pragma once

#include "foundation/accessor.h"
#include "streams/observable.h"

// What players collect and put on: pawns, and frames around their picture.
namespace Vandrel::Collectibles {

struct CollectibleItem {
    std::string ID, Type;  // see CollectibleTypes
    std::int64_t UtcUnlockDate = 0;
    int UnlockLevel = 0;  // won with that level; 0: from the start, or something else gives it
    bool IsUnlocked() const { return UtcUnlockDate > 0; }
    bool operator==(const CollectibleItem&) const = default;
};

enum class PreviewStatus { Locked = 0, Unlocked = 1, Equipped = 2 };  // animators know them by number

struct ItemCollection {
    int UnlockedCount = 0;
    std::vector<CollectibleItem> Items;
};

class CollectibleTypes {
public:
    static constexpr const char* Pawn = "pawn";
    static constexpr const char* Frame = "frame";
    static std::string GetTypeFromString(const std::string& itemId);  // "pawn_gull" is a pawn; throws for other beginnings
};

// Whether the game has a drawing of it: a server may have other pieces, too.
bool Exists(const std::string& itemId);

// Each answers once.
class ICollectibleService {
public:
    virtual ~ICollectibleService() = default;
    virtual Observable<std::string> GetEquippedItem(const std::string& type, const std::string& userId) = 0;     // empty: none
    virtual Observable<std::map<std::string, ItemCollection>> GetAvailableItems(const std::string& userId) = 0;  // by type
    // Worn at once; an error takes it off again.
    virtual Observable<Unit> EquipItem(const CollectibleItem& item, const std::string& userId) = 0;
    virtual Observable<PreviewStatus> GetItemStatus(const CollectibleItem& item, const std::string& userId) = 0;
};

// Opens the album, at an item if one is named.
class IOpenCollectibles {
public:
    virtual ~IOpenCollectibles() = default;
    virtual void Execute(const std::string& referral, const Maybe<std::string>& itemId = Nothing) = 0;
};

}  // namespace Vandrel::Collectibles

namespace Vandrel::ServiceProvider {
inline constexpr Accessor<Collectibles::ICollectibleService> CollectibleService{"ServiceProvider.CollectibleService"};
}
namespace Vandrel::ActionsProvider {
inline constexpr Accessor<Collectibles::IOpenCollectibles> OpenCollectibles{"ActionsProvider.OpenCollectibles"};
}
