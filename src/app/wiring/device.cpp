#include "commands.h"
#include "device/register.h"
#include "engine/tour.h"
#include "wiring.h"

static const Wiring device("device", [] {
    Vandrel::Device::RegisterDevice();
    AddWayOn([] { return Vandrel::Tour::Tap("PreRaterView/Later") || Vandrel::Tour::Tap("ConsentView/Decline"); });
});
