#pragma once

#include "foundation/accessor.h"
#include "streams/time.h"

namespace Vandrel::Ui {

// On the bus between features: the player wants the daily challenge.
struct EventsTempleTrialButtonTapped {};

// The daily challenge as it stands today.
class ITempleTrialTimerGateway {
public:
    virtual ~ITempleTrialTimerGateway() = default;
    virtual TimeSpan GetRemainingTime() = 0;  // until the next one; never below zero
    virtual bool IsSolved() = 0;              // there is nothing left to do until then
};

}  // namespace Vandrel::Ui

namespace Vandrel::ServiceProvider {
inline constexpr Accessor<Ui::ITempleTrialTimerGateway> TempleTrialTimer{"ServiceProvider.TempleTrialTimer"};
}
