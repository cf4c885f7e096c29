#pragma once

namespace Vandrel::Device {

enum class VibrationType { VIBRATION_SELECTION, VIBRATION_IMPACT, VIBRATION_SUCCESS, VIBRATION_WARNING, VIBRATION_ERROR };

// Short touches for the hand that holds the device.
class VibrationService {
public:
    static void Vibrate(VibrationType type);
    static void SetEnabled(bool enabled);  // until the program ends
    // What shakes for so many milliseconds. Nothing that the game runs on has one yet.
    static void SetVibrator(std::function<void(int milliseconds)> vibrator);
};

}  // namespace Vandrel::Device
