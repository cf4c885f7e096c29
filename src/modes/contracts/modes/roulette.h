#pragma once

#include "engine/object.h"
#include "streams/observable.h"

namespace Vandrel::Modes::Roulettes {

// A slot of the wheel; 1 to 6 are the question categories.
enum class RouletteSlot { Crown = 0, Geography = 1, Science = 2, History = 3, Sports = 4, Art = 5, Entertainment = 6 };
const char* NameOf(RouletteSlot slot);

// What the roulette reports: "CategorySelected", "SpinFinished", "CrownSelected", "ExitButtonPressed",
// "NavReSpinRoulette", "ConvReSpinRoulette".
struct RouletteEvent {
    std::string EventName;
    RouletteSlot Category = RouletteSlot::Crown;  // where the event has one
    int ReSpins = 0;                              // of "SpinFinished"
    bool operator==(const RouletteEvent&) const = default;
};
class RouletteEventProvider {
public:
    static RouletteEvent CategorySelected(RouletteSlot category) { return {"CategorySelected", category}; }
    static RouletteEvent SpinFinished(RouletteSlot category, int reSpins) { return {"SpinFinished", category, reSpins}; }
    static RouletteEvent CrownSelected() { return {"CrownSelected"}; }
    static RouletteEvent ExitButtonPressed() { return {"ExitButtonPressed"}; }
    static RouletteEvent NavReSpin(RouletteSlot category) { return {"NavReSpinRoulette", category}; }
    static RouletteEvent CnvReSpin(RouletteSlot category) { return {"ConvReSpinRoulette", category}; }
};

}  // namespace Vandrel::Modes::Roulettes
