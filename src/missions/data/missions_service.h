#pragma once

#include "data/missions_backend.h"
#include "foundation/cache.h"

namespace Vandrel {
class IGameSettingsService;
}

namespace Vandrel::Missions {

class CompletedCustomMissionsService;

// Which of a feature's slots the player has, in their order.
class OrderedMissionsSlot {
public:
    struct Rules {
        std::set<std::string> Completed;           // of those that come once
        std::vector<std::string> Excluded, Order;  // by id; what the order doesn't name comes first
        std::size_t Amount = 4;
        bool CustomRoulettes = false;  // a wheel to win stands first, instead of the last of the others
    };
    static std::vector<WQOMissionsSlotConfiguration> Of(std::vector<WQOMissionsSlotConfiguration> all, const Rules& rules);
};

// The player's missions, slot by slot, as the server has them after all that was told it.
class MissionsService final : public IGetMissionSlotsService {
public:
    static constexpr const char* FeatureId = "missions";

    MissionsService(std::shared_ptr<MissionsBackend> backend, std::shared_ptr<CompletedCustomMissionsService> completed,
                    std::shared_ptr<IGameSettingsService> settings, std::shared_ptr<Property<int>> toCollect)
        : _backend(std::move(backend)), _completed(std::move(completed)), _settings(std::move(settings)), _toCollect(std::move(toCollect)) {}

    Observable<std::vector<WQOMissionSlot>> GetSlots() override { return GetSlots(FeatureId); }
    Observable<WQOMission> GetDeepCopyMissions() override;
    // From memory, unless something has changed since.
    Observable<std::vector<WQOMissionSlot>> GetSlots(const std::string& featureId);
    std::vector<WQOMissionSlot> Known(const std::string& featureId) const;  // as they were read last, also without a connection
    int ToCollect(const std::string& featureId) const;                      // how many of them are completed
    Observable<Unit> LoadMissionSlotsInBatch(const std::string& featureId) { return GetSlots(featureId).AsUnit(); }

    // An event that missions may count. Whoever reads next waits until the server has heard it, or can't be reached.
    void UpdateMissionProgress(const std::string& eventId, const std::map<std::string, std::string>& parameters);
    void Claim(const std::string& missionId);
    Observable<bool> IsToCollect(const std::string& missionId);  // as the server has it now; none where missions are off
    void Claimed(const WQOMission& mission);                     // the server has paid it, and the next one is on its way
    void Invalidate();                                           // the server has changed something
    void Forget();                                               // another player

private:
    struct Slot {
        WQOMissionSlot Shown;
        DateTime Start;  // of a mission that isn't there yet
    };
    using Slots = std::vector<Slot>;

    static std::vector<WQOMissionSlot> Shown(const Slots& slots);
    ReactiveCache<Slots>& Cache(const std::string& featureId);
    Observable<Slots> Fetch(const std::string& featureId);
    Observable<MissionsFeatureConfiguration> Configuration(const std::string& featureId);
    std::vector<WQOMissionsSlotConfiguration> SlotsOf(const std::string& featureId, const MissionsFeatureConfiguration& configuration) const;
    void LockUntilSent();
    void Count();

    std::shared_ptr<MissionsBackend> _backend;
    std::shared_ptr<CompletedCustomMissionsService> _completed;
    std::shared_ptr<IGameSettingsService> _settings;
    std::shared_ptr<Property<int>> _toCollect;
    std::map<std::string, MissionsFeatureConfiguration> _configurations;
    std::map<std::string, ReactiveCache<Slots>> _caches;
    std::map<std::string, Slots> _known;
    Lifetime _life;
};

}  // namespace Vandrel::Missions
