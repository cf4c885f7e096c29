#include "data/missions_service.h"

#include "backend/game_settings.h"
#include "collectibles/switches.h"
#include "data/completed_missions.h"
#include "engine/log.h"
#include "foundation/collections.h"
#include "foundation/numbers.h"
#include "missions/switches.h"
#include "modes/switches.h"
#include "streams/scheduler.h"

namespace Vandrel::Missions {
namespace {

using Configurations = std::vector<WQOMissionsSlotConfiguration>;

bool Contains(const std::string& id, const char* word) { return id.find(word) != id.npos; }
std::vector<std::string> TextsIn(const std::vector<JsonValue>& list) {
    std::vector<std::string> texts;
    for (const JsonValue& one : list) texts.push_back(one.IsNull() ? "" : one.IsString() ? one.AsString() : one.ToText());
    return texts;
}
int SecondsTo(DateTime time) { return int(std::ceil((time - Clock::UtcNow()).TotalSeconds())); }

}  // namespace

Configurations OrderedMissionsSlot::Of(Configurations all, const Rules& rules) {
    const auto place = [&](const WQOMissionsSlotConfiguration& slot) { return IndexOf(rules.Order, [&](const auto& id) { return id == slot.Id; }); };
    std::erase_if(all, [&](const WQOMissionsSlotConfiguration& slot) {
        return rules.Completed.contains(slot.Id) || std::find(rules.Excluded.begin(), rules.Excluded.end(), slot.Id) != rules.Excluded.end();
    });
    std::stable_sort(all.begin(), all.end(), [&](const auto& a, const auto& b) { return place(a) < place(b); });
    const auto wheels = std::stable_partition(all.begin(), all.end(), [](const auto& slot) { return !Contains(slot.Id, "roulettes"); });
    const Maybe<WQOMissionsSlotConfiguration> wheel =
        rules.CustomRoulettes && wheels != all.end() ? Maybe<WQOMissionsSlotConfiguration>(*wheels) : Nothing;
    all.erase(wheels, all.end());
    if (rules.CustomRoulettes) std::stable_partition(all.begin(), all.end(), [](const auto& slot) { return !Contains(slot.Id, "classic"); });
    if (all.size() > rules.Amount) all.resize(rules.Amount);
    if (!wheel) return all;
    if (!all.empty()) all.pop_back();
    all.insert(all.begin(), *wheel);
    return all;
}

Observable<MissionsFeatureConfiguration> MissionsService::Configuration(const std::string& featureId) {
    const auto known = _configurations.find(featureId);
    if (known != _configurations.end()) return Observable<MissionsFeatureConfiguration>::Return(known->second);
    return _backend->GetConfiguration(featureId).Do(
        [this, featureId](const MissionsFeatureConfiguration& read) { _configurations.emplace(featureId, read); });
}

// Only the game's own missions have a number of places, and wheels among them; those of topics all go on side by side.
Configurations MissionsService::SlotsOf(const std::string& featureId, const MissionsFeatureConfiguration& configuration) const {
    const Configurations& all = configuration.MissionsSlotConfigurations;
    const bool isOwn = featureId == FeatureId;
    return OrderedMissionsSlot::Of(
        all, {_completed->Get(), Split(_settings->GetString("excluded_missions", ""), ','),
              Split(_settings->GetString("missions_order_of_appearing", ""), ','),
              isOwn ? std::size_t(std::max(_settings->GetInt("missions_amount", 4), 0)) : all.size(), isOwn && Switches::CustomWheels(*_settings)});
}

Observable<MissionsService::Slots> MissionsService::Fetch(const std::string& featureId) {
    return Configuration(featureId)
        .SelectMany([this, featureId](const MissionsFeatureConfiguration& configuration) {
            const Configurations places = SlotsOf(featureId, configuration);
            std::vector<std::string> tags;
            for (const auto& place : places) tags.insert(tags.end(), place.Tags.begin(), place.Tags.end());
            return _backend->GetOrCreateMissionsInBatch(tags).Select([places, configuration](const std::vector<Platform::Mission>& missions) {
                std::vector<Slots> byPlace(places.size());
                for (const Platform::Mission& mission : missions) {
                    const std::vector<std::string>& own = mission.Definition.Tags;
                    const int place = IndexOf(places, [&](const WQOMissionsSlotConfiguration& one) {
                        return std::any_of(own.begin(), own.end(),
                                           [&](const auto& tag) { return IndexOf(one.Tags, [&](const auto& t) { return t == tag; }) >= 0; });
                    });
                    try {
                        if (place < 0) throw std::runtime_error("no slot takes " + mission.Definition.Name);
                        const auto extra = configuration.MissionConfigurations.find(mission.Definition.Name);
                        Slot slot;
                        slot.Shown.Id = places[std::size_t(place)].Id;
                        slot.Start = DateTime::FromUnixMilliseconds(mission.StartTime);
                        const WQOMission shown = Platform::ToWQOMission(
                            mission, extra == configuration.MissionConfigurations.end()
                                         ? Platform::ExtraMissionDefinition()
                                         : Platform::ExtraMissionDefinition{TextsIn(extra->second.TidParameters), extra->second.GoAction});
                        // Another server may list those that are over; their place is free until the next one comes.
                        if (shown.Status == WQOMissionStatus::CLAIMED || shown.Status == WQOMissionStatus::DISCARDED) continue;
                        // One whose time has come is there, whatever the server calls it: it would be asked without end.
                        if (shown.Status != WQOMissionStatus::WAITING || SecondsTo(slot.Start) <= 0) slot.Shown.Mission = shown;
                        byPlace[std::size_t(place)].push_back(slot);
                    } catch (const std::exception& error) {
                        Log(Severity::Error, std::string("a mission is left out: ") + error.what());
                    }
                }
                Slots slots;
                for (const Slots& some : byPlace) slots.insert(slots.end(), some.begin(), some.end());
                return slots;
            });
        })
        .BoundTo(_life);
}

ReactiveCache<MissionsService::Slots>& MissionsService::Cache(const std::string& featureId) {
    return _caches.try_emplace(featureId, [this, featureId] { return Fetch(featureId); }).first->second;
}

Observable<std::vector<WQOMissionSlot>> MissionsService::GetSlots(const std::string& featureId) {
    // Others ask, too, for the wheels that missions pay; where there are none the server isn't asked.
    if (!Switches::Missions(*_settings)) return Observable<std::vector<WQOMissionSlot>>::Return({});
    return Observable<Slots>::Defer([this, featureId] { return Cache(featureId).Read(); })
        .SelectMany([this, featureId](const Slots& slots) {
            // One that was waited for has come.
            const bool isOld =
                std::any_of(slots.begin(), slots.end(), [](const Slot& slot) { return !slot.Shown.Mission && SecondsTo(slot.Start) <= 0; });
            if (!isOld) return Observable<Slots>::Return(slots);
            Invalidate();
            return Cache(featureId).Read();
        })
        .Do([this, featureId](const Slots& slots) {
            _known[featureId] = slots;
            Count();
        })
        .Select(Shown)
        .BoundTo(_life);
}

std::vector<WQOMissionSlot> MissionsService::Known(const std::string& featureId) const {
    const auto known = _known.find(featureId);
    return known == _known.end() ? std::vector<WQOMissionSlot>() : Shown(known->second);
}

std::vector<WQOMissionSlot> MissionsService::Shown(const Slots& slots) {
    std::vector<WQOMissionSlot> shown;
    for (const Slot& slot : slots) {
        shown.push_back(slot.Shown);
        if (!slot.Shown.Mission) shown.back().CooldownTime = std::max(0, SecondsTo(slot.Start));
    }
    return shown;
}

Observable<WQOMission> MissionsService::GetDeepCopyMissions() {
    return GetSlots().SelectMany([](const std::vector<WQOMissionSlot>& slots) {
        std::vector<WQOMission> missions;
        for (const WQOMissionSlot& slot : slots)
            if (slot.Mission) missions.push_back(*slot.Mission);
        return Observable<WQOMission>::From(missions);
    });
}

void MissionsService::UpdateMissionProgress(const std::string& eventId, const std::map<std::string, std::string>& parameters) {
    _backend->SendMissionEvent(eventId, parameters);
    LockUntilSent();
}

void MissionsService::Claim(const std::string& missionId) {
    _backend->Claim(missionId);
    LockUntilSent();
}

Observable<bool> MissionsService::IsToCollect(const std::string& missionId) {
    const auto has = [missionId](const std::vector<WQOMissionSlot>& slots) {
        return std::any_of(slots.begin(), slots.end(), [&](const WQOMissionSlot& slot) {
            return slot.Mission && slot.Mission->Id == missionId && slot.Mission->Status == WQOMissionStatus::COMPLETED;
        });
    };
    return Observable<bool>::Defer([this, has] {
               if (!Switches::Missions(*_settings)) return Observable<bool>::Empty();
               Invalidate();
               const std::string topics = Switches::Collectibles(*_settings) ? Switches::TopicMissionsId(*_settings) : "";
               return GetSlots().Select(has).SelectMany([this, has, topics](bool isThere) {
                   return isThere || topics.empty() ? Observable<bool>::Return(isThere) : GetSlots(topics).Select(has);
               });
           })
        .BoundTo(_life);
}

void MissionsService::Claimed(const WQOMission& mission) {
    for (auto& [feature, slots] : _known)
        for (Slot& slot : slots) {
            if (!slot.Shown.Mission || slot.Shown.Mission->Id != mission.Id) continue;
            slot.Shown.Mission = Nothing;
            slot.Start = Clock::UtcNow().AddSeconds(mission.Cooldown);
        }
    Count();
    Invalidate();
}

void MissionsService::LockUntilSent() {
    Observable<Unit> sent = _backend->SendWhatIsLeft();
    for (auto& [feature, cache] : _caches) sent = cache.InvalidateWith(sent);
    sent.Subscribe(
        _life, [] {}, [] {});  // what couldn't be sent is tried again, and logged there
}

void MissionsService::Forget() {
    _caches.clear();
    _known.clear();
    Count();
}

int MissionsService::ToCollect(const std::string& featureId) const {
    const auto known = _known.find(featureId);
    if (known == _known.end()) return 0;
    return int(std::count_if(known->second.begin(), known->second.end(),
                             [](const Slot& slot) { return slot.Shown.Mission && slot.Shown.Mission->Status == WQOMissionStatus::COMPLETED; }));
}

void MissionsService::Count() {
    int toCollect = 0;
    for (const auto& [feature, slots] : _known) toCollect += ToCollect(feature);
    _toCollect->Set(toCollect);
}

void MissionsService::Invalidate() {
    for (auto& [feature, cache] : _caches) cache.InvalidateWith(Observable<Unit>::Return({})).Subscribe(_life);
}

}  // namespace Vandrel::Missions
