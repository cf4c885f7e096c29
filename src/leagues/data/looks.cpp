#include "data/looks.h"

#include "engine/log.h"
#include "engine/resources.h"
#include "foundation/numbers.h"

namespace Vandrel::Leagues {
namespace {

constexpr std::size_t Chests = 4;
constexpr std::array<const char*, Chests> ChestNames = {"CHEST_XL", "CHEST_L", "CHEST_M", "CHEST_S"};
constexpr std::array<const char*, Chests> ChestPictures = {"art/chest-platinum", "art/chest-gold", "art/chest-silver", "art/chest-wood"};
constexpr std::array<const char*, Chests> Medals = {"art/league-medal-gold", "art/league-medal-silver", "art/league-medal-bronze",
                                                    "art/league-medal-wood"};

// Behind the last bound the last one holds, also where there are more bounds than chests.
std::size_t StepOf(int place, const std::vector<int>& bounds) {
    for (std::size_t i = 0; i < std::min(bounds.size(), Chests - 1); ++i)
        if (place <= bounds[i]) return i;
    return Chests - 1;
}

template <class A, class... More>
void ExpectSameLength(const std::string& file, const A& first, const More&... more) {
    if (((first.size() != more.size()) || ...)) throw std::runtime_error(file + ": its lists aren't of one length");
}

}  // namespace

std::shared_ptr<InMemoryScriptableLeagueDataRepository> InMemoryScriptableLeagueDataRepository::Load() {
    return Resources::Load<InMemoryScriptableLeagueDataRepository>("Leagues/leagues");
}

void InMemoryScriptableLeagueDataRepository::OnLoaded() {
    ExpectSameLength("leagues", _names, _tids, _emblems, _colours);
    for (std::size_t i = 0; i < _names.size(); ++i) _leagues.push_back({int(i) + 1, _tids[i], _emblems[i], _colours[i]});
}

const LeagueData* InMemoryScriptableLeagueDataRepository::GetLeagueDataBy(int prefabId) const {
    if (prefabId >= 1 && prefabId <= int(_leagues.size())) return &_leagues[std::size_t(prefabId - 1)];
    Log(Severity::Warning, "the game has no pictures of league " + std::to_string(prefabId));
    return nullptr;
}

LeagueData InMemoryScriptableLeagueDataRepository::GetLeagueOrPlain(const std::string& name, int prefabId) const {
    for (std::size_t i = 0; i < _names.size(); ++i)
        if (Lowered(_names[i]) == Lowered(name)) return _leagues[i];
    const LeagueData* known = GetLeagueDataBy(prefabId);
    return known ? *known : LeagueData{prefabId, name, {}, "video"};
}

std::shared_ptr<InMemoryScriptableScoreEventsRepository> InMemoryScriptableScoreEventsRepository::Load() {
    return Resources::Load<InMemoryScriptableScoreEventsRepository>("Leagues/score_events");
}

void InMemoryScriptableScoreEventsRepository::OnLoaded() {
    ExpectSameLength("score events", _ids, _tids, _icons, _widths);
    for (std::size_t i = 0; i < _ids.size(); ++i) _scoreEvents.push_back({_ids[i], _tids[i], _icons[i], _widths[i]});
}

const ScoreEventLook* InMemoryScriptableScoreEventsRepository::GetScoreEventBy(const std::string& eventId) const {
    for (const ScoreEventLook& event : _scoreEvents)
        if (Lowered(event.Id) == Lowered(eventId)) return &event;
    Log(Severity::Warning, "the game has no words for the score event " + eventId);
    return nullptr;
}

Sprite MedalOf(int place, const std::vector<int>& bounds) { return {Medals[StepOf(place, bounds)]}; }
std::string ChestOf(int place, const std::vector<int>& bounds) { return ChestNames[StepOf(place, bounds)]; }
Sprite PictureOfChest(const std::string& chest) {
    const auto found = std::find(ChestNames.begin(), ChestNames.end(), chest);
    return {found == ChestNames.end() ? ChestPictures.back() : ChestPictures[std::size_t(found - ChestNames.begin())]};
}

Sprite PictureOfResource(const std::string& resource) {
    constexpr std::pair<const char*, const char*> pictures[] = {
        {"coins", "art/coin"}, {"lives", "art/heart"}, {"bombPowerUp", "art/bomb"}, {"rightAnswerPowerUp", "art/magic"}};
    for (const auto& [id, picture] : pictures)
        if (resource == id) return {picture};
    return {};
}

}  // namespace Vandrel::Leagues
