#pragma once

#include <string>

#include "foundation/accessor.h"

namespace Vandrel::Collectibles {

// What the player has won but not looked at yet: "pawn_gull", "roulette-Candy".
class IAlbumNews {
public:
    virtual ~IAlbumNews() = default;
    virtual bool IsNew(const std::string& itemId) const = 0;
    virtual void LookAt(const std::string& itemId) = 0;
};

}  // namespace Vandrel::Collectibles

namespace Vandrel::ServiceProvider {
inline constexpr Accessor<Collectibles::IAlbumNews> AlbumNews{"ServiceProvider.AlbumNews"};
}
