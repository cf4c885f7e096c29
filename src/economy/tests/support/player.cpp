#include "tests/support/player.h"

#include "economy/register.h"
#include "foundation/analytic_event.h"
#include "foundation/event_parameters.h"

namespace Vandrel::Economy {
namespace {

std::string Told(const AnalyticEvent& event) {
    std::string text = event.EventKey();
    for (const char* key : {"type", "amount", "source"})
        if (const auto found = event.Parameters.find(key); found != event.Parameters.end() && found->second.IsString())
            text += " " + found->second.AsString();
    return text;
}

}  // namespace

Player::Player() : LoggedInPlayer(RegisterEconomy) {
    EventsProvider::On<AnalyticEvent>().Subscribe(life, [this](const std::shared_ptr<const AnalyticEvent>& event) { told.push_back(Told(*event)); });
}

}  // namespace Vandrel::Economy
