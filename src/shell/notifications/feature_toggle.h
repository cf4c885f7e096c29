#pragma once

#include "backend/accessors.h"
#include "backend/game_settings.h"
#include "engine/object.h"

namespace Vandrel::Shell {

// Shows some objects and hides others by a switch that is set from afar, each time it appears. One in both lists goes by
// the second.
class FeatureToggleActivatorView final : public Component {
public:
    void OnEnabled() override {
        const bool isFeatureEnabled = ServiceProvider::GameSettings()->GetBool(_featureId, false);
        for (const Ref<SceneObject>& object : _enabled) object->SetActive(isFeatureEnabled);
        for (const Ref<SceneObject>& object : _disabled) object->SetActive(!isFeatureEnabled);
    }

private:
    std::string _featureId = Field("featureId", &_featureId);
    std::vector<Ref<SceneObject>> _enabled = Field("gameObjectFeatureEnabled", &_enabled, std::vector<Ref<SceneObject>>());
    std::vector<Ref<SceneObject>> _disabled = Field("gameObjectFeatureDisabled", &_disabled, std::vector<Ref<SceneObject>>());
};

}  // namespace Vandrel::Shell
