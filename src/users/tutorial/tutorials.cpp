/*
 * Loads and stores tutorial progress per feature and user, and publishes each state to observers.
 */
#include "tutorial/tutorials.h"

namespace Vandrel::Users {

std::string PlayerPrefsTutorialService::KeyOf(const ITutorial& tutorial) const { return tutorial.Feature() + "_" + _account->GetUserId().Value; }

void PlayerPrefsTutorialService::Register(std::type_index type, std::shared_ptr<ITutorial> tutorial) {
    const int stored = _prefs->GetInt(KeyOf(*tutorial), 0);
    // Keeps the cast within 0 to 2: a stored 7 becomes 2, a -1 becomes 0.
    const auto state = static_cast<TutorialState>(std::clamp(stored, 0, 2));
    _tutorials[type] = tutorial;
    Status(type).OnNext(tutorial->Restore(state));
}

void PlayerPrefsTutorialService::Set(std::type_index type, TutorialState state) {
    // Throws std::out_of_range if the type was never registered.
    _prefs->Set(KeyOf(*_tutorials.at(type)), static_cast<int>(state));
    Status(type).OnNext(state);
}

}  // namespace Vandrel::Users
