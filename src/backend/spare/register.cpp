#include "spare/register.h"

#include "backend/accessors.h"
#include "backend/game_settings.h"
#include "engine/scene.h"
#include "spare/visibility_by_toggle.h"

namespace Vandrel {
namespace {

class ConditionalVisibilityToolsAdapter final : public ConditionalVisibilityToolsGateway {
public:
    bool GetValueFor(const std::string& toggleName) override { return ServiceProvider::GameSettings()->GetBool(toggleName, false); }
    bool HasSegment(const std::string&) override { return false; }
};

}  // namespace

void RegisterSpareOfBackend() {
    Classes::Component<VisibilityByToggle>("VisibilityByToggle");
    VisibilityByToggleModule::Init(std::make_shared<ConditionalVisibilityToolsAdapter>());
}

}  // namespace Vandrel
