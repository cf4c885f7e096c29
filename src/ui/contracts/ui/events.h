#pragma once

#include "board/cartridge_host.h"
#include "shell/accessor.h"
#include "streams/time.h"

namespace Vandrel::Ui {

// On the bus between features: the player wants the daily challenge.
struct EventsTempleTrialButtonTapped {};

// When the daily challenge begins anew.
class ITempleTrialTimerGateway {
public:
    virtual ~ITempleTrialTimerGateway() = default;
    virtual TimeSpan GetRemainingTime() = 0;  // never below zero: one reset is followed by the next
};

}  // namespace Vandrel::Ui

namespace Vandrel::ServiceProvider {
inline constexpr Accessor<Board::ICartridgeHostAudio> HostAudio{"ServiceProvider.HostAudio"};
inline constexpr Accessor<Ui::ITempleTrialTimerGateway> TempleTrialTimer{"ServiceProvider.TempleTrialTimer"};
}  // namespace Vandrel::ServiceProvider
