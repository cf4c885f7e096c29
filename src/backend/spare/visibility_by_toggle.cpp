#include "spare/visibility_by_toggle.h"

#include "engine/object.h"
#include "foundation/numbers.h"

namespace Vandrel {
namespace {

std::shared_ptr<ConditionalVisibilityToolsGateway> tools;

}  // namespace

void VisibilityByToggleModule::Init(std::shared_ptr<ConditionalVisibilityToolsGateway> gateway) { tools = std::move(gateway); }

bool VisibilityByToggleModule::Holds(const std::string& toggleName, VisibilityOperator operatorType, const std::string& segmentName) {
    if (!tools) throw std::logic_error("nobody has told VisibilityByToggleModule whom to ask for toggles");
    const bool toggle = tools->GetValueFor(toggleName);
    if (Trimmed(segmentName).empty()) return toggle;
    return operatorType == VisibilityOperator::AND ? toggle && tools->HasSegment(segmentName) : toggle || tools->HasSegment(segmentName);
}

void VisibilityByToggle::OnEnabled() {
    const bool shown =
        VisibilityByToggleModule::Holds(_toggleName, _conditionOperator == "AND" ? VisibilityOperator::AND : VisibilityOperator::OR, _segmentName);
    if (_toggledTransform) _toggledTransform->SetActive(shown);
    if (_inverseToggledTransform) _inverseToggledTransform->SetActive(!shown);
}

}  // namespace Vandrel
