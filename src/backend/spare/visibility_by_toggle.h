#pragma once

#include "engine/component.h"

namespace Vandrel {

enum class VisibilityOperator { OR, AND };

// Who knows the toggles and the player's segments.
class ConditionalVisibilityToolsGateway {
public:
    virtual ~ConditionalVisibilityToolsGateway() = default;
    virtual bool GetValueFor(const std::string& toggleName) = 0;
    virtual bool HasSegment(const std::string& segmentName) = 0;
};

class VisibilityByToggleModule {
public:
    // Before the first view that has such a component.
    static void Init(std::shared_ptr<ConditionalVisibilityToolsGateway> gateway);
    static bool Holds(const std::string& toggleName, VisibilityOperator operatorType, const std::string& segmentName);
};

// Shows one object or the other, whenever it appears, by a toggle that is set from afar and the player's segment.
class VisibilityByToggle : public Component {
public:
    void OnEnabled() override;

private:
    std::string _toggleName = Field("toggleName", &_toggleName);
    std::string _conditionOperator = Field("conditionOperator", &_conditionOperator, "OR");
    std::string _segmentName = Field("segmentName", &_segmentName, "");
    Ref<SceneObject> _toggledTransform = Field("toggledTransform", &_toggledTransform, nullptr);
    Ref<SceneObject> _inverseToggledTransform = Field("inverseToggledTransform", &_inverseToggledTransform, nullptr);
};

}  // namespace Vandrel
