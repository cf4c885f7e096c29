#include "modes/temple_trial.h"

#include "foundation/event_parameters.h"

namespace Vandrel::Modes::TempleTrial {

TempleTrialFinishedGameEvent::TempleTrialFinishedGameEvent(EventParameters parameters) : TempleTrialEvent("finish_game", std::move(parameters)) {}
TempleTrialErrorEvent::TempleTrialErrorEvent(EventParameters parameters) : TempleTrialEvent("error", std::move(parameters)) {}

}  // namespace Vandrel::Modes::TempleTrial
