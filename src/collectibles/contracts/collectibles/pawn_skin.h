#pragma once

#include "collectibles/skins.h"
#include "engine/object.h"
#include "foundation/accessor.h"
#include "streams/observable.h"

namespace Vandrel::Collectibles {

// Collectible things as scene objects, by their id.
class ICollectibleWidgetProvider {
public:
    virtual ~ICollectibleWidgetProvider() = default;
    virtual Observable<Ref<SceneObject>> InstantiateWidget(const std::string& id, const std::string& fallbackId = "") = 0;
};

class IPawnSkinGateway {
public:
    virtual ~IPawnSkinGateway() = default;
    virtual std::string GetPawnSkinIdForCurrentUser() = 0;
};

}  // namespace Vandrel::Collectibles

namespace Vandrel::ServiceProvider {
inline constexpr Accessor<Collectibles::ICollectibleWidgetProvider> CollectibleWidgetProvider{"ServiceProvider.CollectibleWidgetProvider"};
inline constexpr Accessor<Collectibles::IPawnSkinGateway> PawnSkinGateway{"ServiceProvider.PawnSkinGateway"};
}  // namespace Vandrel::ServiceProvider
