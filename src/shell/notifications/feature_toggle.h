#pragma once

#include "backend/game_settings.h"
#include "engine/object.h"

namespace Vandrel::Shell {

// Shows some objects and hides others by a switch that is set from afar, each time it appears. One in both lists goes by
// the second.
class FeatureToggleActivatorView final : public Component {
public:
    void Provide(std::shared_ptr<IGameSettingsService> settings) { _settings = std::move(settings); }
    void OnEnabled() override {
        const bool isFeatureEnabled = _settings->GetBool(_featureId, false);
        for (const Ref<SceneObject>& object : _enabled) object->SetActive(isFeatureEnabled);
        for (const Ref<SceneObject>& object : _disabled) object->SetActive(!isFeatureEnabled);
    }

private:
    std::shared_ptr<IGameSettingsService> _settings;
    std::string _featureId = Field("featureId", &_featureId);
    std::vector<Ref<SceneObject>> _enabled = Field("gameObjectFeatureEnabled", &_enabled, std::vector<Ref<SceneObject>>());
    std::vector<Ref<SceneObject>> _disabled = Field("gameObjectFeatureDisabled", &_disabled, std::vector<Ref<SceneObject>>());
};

}  // namespace Vandrel::Shell
