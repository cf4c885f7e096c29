#include "spare/event_matchers.h"

#include "board/game_events.h"
#include "foundation/event_parameters.h"
#include "foundation/numbers.h"
#include "modes/temple_trial.h"

namespace Vandrel::Missions {

Maybe<MissionEvent> MatchUncountedEvent(const Event& event) {
    if (const auto* unlocked = dynamic_cast<const Board::CharacterAddedEvent*>(&event))
        return MissionEvent{"classic_character_unlocked", {{"category", Lowered(NameOf(unlocked->CharacterUnlocked))}}};
    if (!dynamic_cast<const Modes::TempleTrial::TempleTrialFinishedGameEvent*>(&event)) return Nothing;
    MissionEvent finished{"temple_trial_game_finished", {}};
    for (const auto& [name, value] : event.Parameters)
        finished.Parameters[name] = Lowered(value.IsString() ? value.AsString() : value.ToText());
    return finished;
}

}  // namespace Vandrel::Missions
