/*
 * Reports the view's appearance as a navigation event, once for each call of DidAppear.
 */
#include "spare/coming_soon.h"

#include "foundation/analytic_event.h"
#include "foundation/event.h"

namespace Vandrel::Ui {

void ComingSoonView::DidAppear() { EventsProvider::NotifyEvent()->Execute(AnalyticEvent::With(AnalyticType::Navigation, "coming_soon_view")); }

}  // namespace Vandrel::Ui
