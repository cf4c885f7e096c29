#include "idols/idols_service.h"

#include "engine/log.h"
#include "foundation/json_record.h"

namespace Vandrel::Idols {
namespace {

constexpr const char* Key = "IdolsAcquired";

struct IdolJsonDTO {
    int currentEnergy = 0;
    std::string id;
    void Fields(JsonFields& f) { f("currentEnergy", currentEnergy)("id", id); }
};
struct IdolsJsonDTO {
    std::vector<IdolJsonDTO> idols;
    void Fields(JsonFields& f) { f("idols", idols); }
};

// What can't be read is dropped, or it would fail every later level.
IdolsJsonDTO Load(IUserPlayerPrefs& prefs) {
    const std::string kept = prefs.GetString(Key, "");
    if (kept.empty()) return {};
    try {
        return FromJson<IdolsJsonDTO>(kept);
    } catch (const std::exception& error) {
        Log(Severity::Error, std::string("dropped what was stored of idols: ") + error.what());
        prefs.Delete(Key);
        return {};
    }
}

}  // namespace

Maybe<Idol> IdolsService::GetActiveIdol() const {
    if (!_config->AreIdolsEnabled()) return Nothing;
    const Idol full{Idol::FreeRepair, _config->GetIdolsMaxEnergy(), _config->GetIdolsMaxEnergy(), _config->GetIdolsCostPerUse()};
    for (const IdolJsonDTO& one : Load(*_prefs).idols)
        if (one.id == Idol::FreeRepair) return full.WithEnergy(one.currentEnergy);
    if (_config->UnlockableIdolsEnabled()) return Nothing;
    return full;
}

void IdolsService::Save(const Idol& idol) {
    IdolsJsonDTO all = Load(*_prefs);
    std::erase_if(all.idols, [&idol](const IdolJsonDTO& one) { return one.id == idol.Id; });
    all.idols.push_back({idol.CurrentEnergy, idol.Id});
    _prefs->Set(Key, ToJson(all).ToText());
}

void IdolsService::UpdateIdol(const Idol& idol) {
    Save(idol);
    _bus.Publish(IdolUpdatedEvent{idol});
}

Maybe<int> IdolsService::GetIdolUnlockLevel() const {
    if (!_config->UnlockableIdolsEnabled() || GetActiveIdol()) return Nothing;
    return _config->GetLevelToUnlock();
}

bool IdolsService::IdolUnlocksOnLevel(int levelNumber) const { return _player->Get().Level <= levelNumber && GetIdolUnlockLevel() == levelNumber; }

void IdolsService::TryToAcquireIdol() {
    const Maybe<int> level = GetIdolUnlockLevel();
    if (!level || _player->Get().Level < *level) return;
    Save({Idol::FreeRepair, _config->GetIdolsMaxEnergy(), 0, 0});
    _bus.Publish(IdolAcquiredEvent{Idol::FreeRepair});
}

}  // namespace Vandrel::Idols
