#include "engine/animator.h"
#include "engine/tour.h"
#include "roulettes/views/roulette_view.h"

namespace Vandrel::Modes::Roulettes {
namespace {

// Does what leads on, whatever comes up, until the wheel has given a category.
bool Spin(const std::vector<std::string>&) {
    const Ref<RouletteView> view = FindInScene<RouletteView>();
    if (!view) return false;
    const Ref<SceneObject> screen = view->Object();
    const std::string state = screen->Get<Animator>()->CurrentState();
    if (state.ends_with("Off") || state.ends_with("Feedback")) return true;
    for (const char* button : {"ReSpin/Play", "Choice/Box/Play", "Choice/Box/Sports", "Wheel/Legacy/Ship/Spin"})
        if (Tour::Tap(screen->Find(button))) return false;
    const auto skin = screen->Find("Wheel/Custom")->InChildren<Ui::Roulette::RouletteWidget>();
    if (skin) Tour::Tap(skin->GetSpinButton());
    return false;
}

}  // namespace

void AddSpinCommand() { Tour::AddCommand("spin", Spin); }

}  // namespace Vandrel::Modes::Roulettes
