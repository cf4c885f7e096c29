#pragma once

// Companions of stone that mend closed tiles of hexagon maps for energy, which food and videos give them.
namespace Vandrel::Idols {

// A value: each change makes a new one. There is one idol so far.
struct Idol {
    static constexpr const char* FreeRepair = "free-repair";
    std::string Id = FreeRepair;
    int CurrentEnergy = 0, MaxEnergy = 0, CostPerUse = 0;

    bool HasUses() const { return CurrentEnergy >= CostPerUse; }  // else it sleeps
    bool IsFull() const { return EnergyUntilFull() == 0; }
    int EnergyUntilFull() const { return std::max(0, MaxEnergy - CurrentEnergy); }
    Idol WithEnergy(int energy) const { return {Id, energy, MaxEnergy, CostPerUse}; }
    Idol WithEnergyDiscountedByOneUse() const { return WithEnergy(std::max(0, CurrentEnergy - CostPerUse)); }
    Idol WithIncrementedEnergy(int charge) const { return WithEnergy(CurrentEnergy + std::min(charge, EnergyUntilFull())); }
    bool operator==(const Idol&) const = default;
};

struct IdolAcquiredEvent {
    std::string IdolId;
};
struct IdolUpdatedEvent {  // its energy has changed, and is kept
    Idols::Idol Idol;
};

}  // namespace Vandrel::Idols
