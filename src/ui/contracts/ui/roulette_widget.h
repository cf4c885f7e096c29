#pragma once

#include "engine/object.h"
#include "streams/observable.h"

namespace Vandrel::Audio {
class IAudioContext;
}

// Wheels of fortune. Their angle is in degrees, anticlockwise, read back in [0, 360); of n slots, slot i is under the
// pointer from i * 360/n on.
namespace Vandrel::Ui::Roulette {

enum class SpinDirection { Clockwise = 0, Anticlockwise = 1 };

class WheelAngles {
public:
    static int SlotAt(float angle, int slots);
    static float MiddleOf(int slot, int slots) { return (float(slot) + 0.5f) * 360 / float(slots); }
    // Some turns on, and anywhere within two thirds of the slot's width, so that the pointer never seems to hesitate.
    static float Landing(int slot, int slots, SpinDirection direction, int revolutions = 3);
};

// What turns: the finger may move it, and so may code.
class ISpinable {
public:
    virtual ~ISpinable() = default;
    virtual int Slots() = 0;
    virtual float Angle() = 0;
    virtual void SetAngle(float degrees) = 0;
    virtual void SetRotable(std::function<bool()> rotable) = 0;  // whether the finger may now
    virtual Observable<SpinDirection> OnSwipe() = 0;             // it was let go of with a swing
    virtual Observable<bool> Ticks() = 0;                        // another slot is under the pointer; true: it kicks to the left
    // Slower and slower, and exactly there at the end. Tells how much of the way is done; the last item is 1.
    virtual Observable<float> TurnTo(float landingAngle, TimeSpan duration) = 0;
};

// The needle that the wheel's pins kick.
class INeedle {
public:
    virtual ~INeedle() = default;
    virtual void Tick(bool left) = 0;
};

// A whole wheel with its slots, needle and button. Who uses it says where it stops.
class RouletteWidget {
public:
    virtual ~RouletteWidget() = default;
    virtual void Setup(std::shared_ptr<Audio::IAudioContext> soundPlayer) = 0;
    virtual void SetSpinButtonEnabled(bool value) = 0;
    virtual void SetSpinText(bool value) = 0;  // "spin", or "wait"
    virtual void SetIconsAlpha(bool value) = 0;
    virtual void SetSlotImage(int slotIndex, const Sprite& picture) = 0;
    virtual void SetSlotAmount(int slotIndex, const std::string& amount) = 0;
    virtual void ResetRotation() = 0;
    virtual void ConfigureRotation(std::function<bool()> rotable) = 0;
    virtual Ref<SceneObject> GetSpinButton() = 0;
    virtual Ref<SceneObject> GetSpinButtonSpotlight() = 0;
    virtual Observable<SpinDirection> OnSpinInput() = 0;  // while the button is to be used
    virtual Observable<Unit> SpinTo(int slotIndex, float landingAngle, TimeSpan duration, bool playSpinSound) = 0;
    virtual Observable<Unit> StartSpin() = 0;  // goes on until nobody listens
};

}  // namespace Vandrel::Ui::Roulette
