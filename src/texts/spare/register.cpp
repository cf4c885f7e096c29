#include "spare/register.h"

#include "engine/scene.h"
#include "spare/timer_widget.h"

namespace Vandrel::Timing {

void RegisterSpare() { Classes::Component<Timing::TimerWidget>("TimerWidget"); }

}  // namespace Vandrel::Timing
