#include "analytics/economy_events.h"

#include "foundation/event_parameters.h"

namespace Vandrel::Analytics {
namespace {

std::string TypeOf(const std::string& resource) {
    if (resource == "bombPowerUp") return "Bomb";
    if (resource == "rightAnswerPowerUp") return "MagicAnswer";
    return resource;
}

EventPtr Moved(const char* key, const std::string& resource, std::int64_t amount, const std::string& source, const std::string& referral,
               EventParameters more = {}) {
    more.insert({{"referral", referral}, {"source", source}, {"type", TypeOf(resource)}, {"amount", std::to_string(amount)}});
    return AnalyticEvent::With(AnalyticType::Economy, key, false, std::move(more));
}

}  // namespace

using Text = const std::string&;
EventPtr EconomyEventsProvider::EarnCurrency(Text resource, std::int64_t amount, Text source, Text referral) {
    return Moved("currency_earned", resource, amount, source, referral);
}
EventPtr EconomyEventsProvider::SpendCurrency(Text resource, std::int64_t amount, Text source, Text referral) {
    return Moved("currency_spent", resource, amount, source, referral);
}
EventPtr EconomyEventsProvider::WalletError() { return AnalyticEvent::With(AnalyticType::Error, "wallet"); }
EventPtr EconomyEventsProvider::EarnPowerUp(Text resource, std::int64_t amount, Text source, Text referral) {
    return Moved("powerup_earned", resource, amount, source, referral);
}
EventPtr EconomyEventsProvider::EarnLives(Text resource, std::int64_t amount, Text source, Text referral) {
    return Moved("lives_earned", resource, amount, source, referral);
}
EventPtr EconomyEventsProvider::SpendLives(Text resource, std::int64_t amount, int levelId, Text source, Text referral) {
    return Moved("lives_spent", resource, amount, source, referral, {{"level_id", levelId}});
}
EventPtr EconomyEventsProvider::SpendPowerUp(Text resource, std::int64_t amount, Text source, Text referral) {
    return Moved("powerup_spent", resource, amount, source, referral);
}

}  // namespace Vandrel::Analytics
