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

// Shows any collectible item, for screens that give one away. It lies in the template Collectibles/Preview.
class ICollectiblePreviewResolverView {
public:
    virtual ~ICollectiblePreviewResolverView() = default;
    virtual Observable<Ref<ICollectibleWidget>> Load(const std::string& itemId, PreviewStatus status, const std::string& type) = 0;
};

}  // namespace Vandrel::Collectibles
