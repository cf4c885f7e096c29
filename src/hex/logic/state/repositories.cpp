#include "logic/state/repositories.h"

#include "engine/log.h"

namespace Vandrel::Hex {
namespace {

// One text that can't be read must not fail every later start.
template <class T, class F>
Maybe<T> ReadOrDrop(IUserPlayerPrefs& prefs, const std::string& key, F read) {
    if (!prefs.HasKey(key)) return Nothing;
    try {
        return read(prefs.GetString(key, ""));
    } catch (const std::exception& error) {
        Log(Severity::Error, "dropped what was stored as " + key + ": " + error.what());
        prefs.Delete(key);
        return Nothing;
    }
}

std::string KeyOfRewards(int map, int level) { return "collected_rewards/level_" + std::to_string(map) + "/subLevel_" + std::to_string(level); }

struct CollectedSubLevelRewardsDTO {
    std::vector<CollectedReward> CollectedRewards;
    void Fields(JsonFields& f) { f("CollectedRewards", CollectedRewards); }
};

}  // namespace

void HexagonalGridRepository::Save(const HexagonalGrid& grid) {
    _prefs->Set(Key, ToJson(grid.GetDtos()).ToText());
    if (&grid != _grid.get()) _grid = std::make_shared<HexagonalGrid>(grid);
}

std::shared_ptr<HexagonalGrid> HexagonalGridRepository::Load() const {
    if (!_grid) throw std::logic_error("no level on a hexagon map is in play");
    return _grid;
}

Maybe<HexagonalGrid> HexagonalGridRepository::LoadSaved() {
    return ReadOrDrop<HexagonalGrid>(*_prefs, Key, [this](const std::string& text) {
        std::vector<TileConfigurationDTO> tiles;
        ReadWhole(tiles, JsonValue::Parse(text));
        HexagonalGrid grid(tiles, *_config);
        if (!grid.Find(TileKind::Start)) throw std::invalid_argument("a map without a start");
        return grid;
    });
}

void HexagonalGridRepository::Clear() {
    _prefs->Delete(Key);
    _grid.reset();
}

Maybe<HexSubLevelConfiguration> BegunLevelRepository::Load() const {
    return ReadOrDrop<HexSubLevelConfiguration>(*_prefs, Key, [](const std::string& text) { return FromJson<HexSubLevelConfiguration>(text); });
}

Coordinates CharacterCoordinatesRepository::Load() const { return ReadOrDrop<Coordinates>(*_prefs, Key, &Coordinates::FromString).ValueOr({}); }

void CharacterCoordinatesRepository::Reset() {
    _prefs->Delete(Key);
    _selected = {};
}

std::vector<CollectedReward> SubLevelCollectedRewardsRepository::Get(int map, int level) const {
    return ReadOrDrop<CollectedSubLevelRewardsDTO>(*_prefs, KeyOfRewards(map, level),
                                                   [](const std::string& text) { return FromJson<CollectedSubLevelRewardsDTO>(text); })
        .ValueOr({})
        .CollectedRewards;
}

void SubLevelCollectedRewardsRepository::Add(int map, int level, const CollectedReward& reward) {
    CollectedSubLevelRewardsDTO all{Get(map, level)};
    all.CollectedRewards.push_back(reward);
    _prefs->Set(KeyOfRewards(map, level), ToJson(all).ToText());
}

}  // namespace Vandrel::Hex
