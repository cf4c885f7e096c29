#include "device/vibration.h"

#include "streams/observable.h"

namespace Vandrel::Device {
namespace {

struct Pulse {
    double after;  // seconds from the first one on
    int milliseconds;
};

std::vector<Pulse> PulsesOf(VibrationType type) {
    switch (type) {
        case VibrationType::VIBRATION_SELECTION: return {{0, 2}};
        case VibrationType::VIBRATION_IMPACT: return {{0, 15}};
        case VibrationType::VIBRATION_SUCCESS: return {{0, 10}, {0.15, 22}};
        case VibrationType::VIBRATION_WARNING: return {{0, 8}, {0.2, 20}};
        case VibrationType::VIBRATION_ERROR: return {{0, 5}, {0.1, 12}, {0.2, 20}};
    }
    return {};
}

bool isEnabled = true;
std::function<void(int)> shakes;

void Shake(int milliseconds) {
    if (isEnabled && shakes) shakes(milliseconds);
}

}  // namespace

void VibrationService::Vibrate(VibrationType type) {
    if (!isEnabled || !shakes) return;
    for (const Pulse& pulse : PulsesOf(type)) {
        if (pulse.after == 0) Shake(pulse.milliseconds);
        else Timer(TimeSpan::FromSeconds(pulse.after)).Subscribe(ForTheProcess, [pulse] { Shake(pulse.milliseconds); });
    }
}
void VibrationService::SetEnabled(bool enabled) { isEnabled = enabled; }
void VibrationService::SetVibrator(std::function<void(int)> vibrator) { shakes = std::move(vibrator); }

}  // namespace Vandrel::Device
