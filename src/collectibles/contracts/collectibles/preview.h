#pragma once

#include "collectibles/items.h"
#include "engine/field.h"

namespace Vandrel::Collectibles {

// A pawn or a frame on the screen.
class ICollectibleWidget {
public:
    virtual ~ICollectibleWidget() = default;
    virtual std::string DisplayName() const = 0;  // key of its text
};

// Shows any collectible item, for screens that give one away: `use Collectibles/Preview` has one. A pawn stands on the
// lower edge of its rectangle, a frame fills it with a face inside.
class ICollectiblePreviewResolverView {
public:
    virtual ~ICollectiblePreviewResolverView() = default;
    virtual Observable<Ref<ICollectibleWidget>> Load(const std::string& itemId, PreviewStatus status, const std::string& type) = 0;
};

}  // namespace Vandrel::Collectibles
