#pragma once

#include "collectibles/topic_selection.h"
#include "engine/object.h"
#include "hex/gateways.h"

namespace Vandrel::Hex {

// Lets the player choose a topic over the map.
class TopicsOverTheMap final : public ICoreGameplayTopicsGateway {
public:
    void SetMap(const Ref<SceneObject>& parent) { _parent = parent; }  // of the level that opens
    Observable<std::string> Show(bool isForStar) override;             // empty: there are none; any question will do

private:
    Ref<SceneObject> _parent;
    Ref<Collectibles::ITopicSelectionView> _view;
};

}  // namespace Vandrel::Hex
