#include "device/vibration.h"

namespace Vandrel::Device {
namespace {

bool isEnabled = true;
std::function<void(VibrationType)> shakes;

}  // namespace

void VibrationService::Vibrate(VibrationType type) {
    if (isEnabled && shakes) shakes(type);
}
void VibrationService::SetEnabled(bool enabled) { isEnabled = enabled; }
void VibrationService::SetVibrator(std::function<void(VibrationType)> vibrator) { shakes = std::move(vibrator); }

}  // namespace Vandrel::Device
