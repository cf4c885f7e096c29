#include "items/events.h"

#include "foundation/analytic_event.h"
#include "foundation/event_parameters.h"

namespace Vandrel::Collectibles {

EventPtr CollectiblesEvents::NavigateToInventory(const std::string& referral, const std::string& startingTab) {
    return AnalyticEvent::With(AnalyticType::Navigation, "view_inventory", false, {{"referral", referral}, {"tab", startingTab}});
}
EventPtr CollectiblesEvents::ChangeInventoryTab(const std::string& startingTab) {
    return AnalyticEvent::With(AnalyticType::Navigation, "inventory_tab", false, {{"tab", startingTab}});
}
EventPtr CollectiblesEvents::CollectibleEquipped(const std::string& type, const std::string& currentId) {
    return AnalyticEvent::With(AnalyticType::Gameplay, "collectible_equipped", false, {{"type", type}, {"current", currentId}});
}

}  // namespace Vandrel::Collectibles
