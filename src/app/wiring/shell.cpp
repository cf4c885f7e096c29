#include "backend/accessors.h"
#include "backend/game_settings.h"
#include "engine/scene.h"
#include "shell/register.h"
#include "wiring.h"

namespace Vandrel {
namespace {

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
});

}  // namespace
}  // namespace Vandrel
