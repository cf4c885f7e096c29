#include "backend/accessors.h"
#include "backend/game_settings.h"
#include "backend/spare/visibility_by_toggle.h"
#include "engine/scene.h"
#include "shell/boot.h"
#include "shell/register.h"
#include "wiring.h"

namespace Vandrel {
namespace {

class ConditionalVisibilityToolsAdapter final : public ConditionalVisibilityToolsGateway {
public:
    bool GetValueFor(const std::string& toggleName) override { return ServiceProvider::GameSettings()->GetBool(toggleName, false); }
    bool HasSegment(const std::string&) override { return false; }
};

// Decorations for the season, on home and boards.
class EventsSkins final : public Component {
public:
    void OnCreated() override {
        const bool shown = ServiceProvider::GameSettings()->GetBool("christmas_skin", false);
        for (const Ref<SceneObject>& skin : _christmasSkins) skin->SetActive(shown);
    }

private:
    std::vector<Ref<SceneObject>> _christmasSkins = Field("christmasSkins", &_christmasSkins);
};

const Wiring shell("shell", [] {
    Shell::RegisterShell();
    Classes::Component<EventsSkins>("EventsSkins");
    Shell::Boot::At(Shell::BootStep::VisibilityByToggle,
                    [] { VisibilityByToggleModule::Init(std::make_shared<ConditionalVisibilityToolsAdapter>()); });
});

}  // namespace
}  // namespace Vandrel
