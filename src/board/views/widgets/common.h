#pragma once

#include "engine/component.h"

// Small components that templates of the board attach to their objects.
namespace Vandrel::Board {

// Whether any of the object's height is on the screen, or nearly.
bool IsInVisibleBand(const Ref<SceneObject>& container);

// Its own object is there only while the container is in sight.
class DisableGameObjectOnHide final : public Component {
public:
    void OnCreated() override;

private:
    Ref<SceneObject> _container = Field("container", &_container);
};

}  // namespace Vandrel::Board
