/*
 * Reads the analytics configuration as raw text, without parsing it, and checks whether an event
 * carries the properties it requires.
 */
#include "spare/services.h"

#include "engine/resources.h"

namespace Vandrel::Analytics {

std::string LoadAnalyticsConfig::Execute() {
    const Maybe<std::string> text = Resources::Text("Data/analytics-config.yml");
    if (!text) throw std::runtime_error("there is no Data/analytics-config.yml");
    return *text;
}

// Looks for the keys alone, whatever their values; an event that requires nothing passes.
bool Events::AnalyticEvent::HasRequieredProperties(const EventParameters& parameters) const {
    return std::ranges::all_of(RequiredProperties, [&](const std::string& key) { return parameters.contains(key); });
}

}  // namespace Vandrel::Analytics
