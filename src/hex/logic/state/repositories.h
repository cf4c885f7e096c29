#pragma once

#include "backend/player_prefs.h"
#include "hex/board_entry.h"
#include "logic/domain/grid.h"
#include "logic/domain/level_data.h"

// What is kept of the level in play, and of those played before. Stored values are the player's own and are on disk with
// the end of the frame; one that can't be read any more is logged, dropped, and counts as absent.
namespace Vandrel::Hex {

// The live map. Whoever changes it in place saves it afterwards, so that a restart goes on from there.
class HexagonalGridRepository {
public:
    HexagonalGridRepository(std::shared_ptr<IUserPlayerPrefs> prefs, std::shared_ptr<HexGameConfig> config)
        : _prefs(std::move(prefs)), _config(std::move(config)) {}
    void Save(const HexagonalGrid& grid);
    void Save() { Save(*Load()); }
    bool IsInPlay() const { return _grid != nullptr; }
    std::shared_ptr<HexagonalGrid> Load() const;  // throws when no level is in play
    const Tile& LoadTile(Coordinates at) const { return Load()->GetTile(at); }
    void Clear();

    // What an earlier run of the program left.
    bool HasSaved() const { return _prefs->HasKey(Key); }
    Maybe<HexagonalGrid> LoadSaved();

private:
    static constexpr const char* Key = "LocalGrid";
    std::shared_ptr<IUserPlayerPrefs> _prefs;
    std::shared_ptr<HexGameConfig> _config;
    std::shared_ptr<HexagonalGrid> _grid;
};

// What the level in play asks for.
class BegunLevelRepository {
public:
    explicit BegunLevelRepository(std::shared_ptr<IUserPlayerPrefs> prefs) : _prefs(std::move(prefs)) {}
    void Save(HexSubLevelConfiguration level) { _prefs->Set(Key, ToJson(level).ToText()); }
    Maybe<HexSubLevelConfiguration> Load() const;
    void Clear() { _prefs->Delete(Key); }

private:
    static constexpr const char* Key = "LocalLevel";
    std::shared_ptr<IUserPlayerPrefs> _prefs;
};

// Where the cat stands, and the tile that was touched last.
class CharacterCoordinatesRepository {
public:
    explicit CharacterCoordinatesRepository(std::shared_ptr<IUserPlayerPrefs> prefs) : _prefs(std::move(prefs)) {}
    void Save(Coordinates at) { _prefs->Set(Key, at.ToString()); }
    Coordinates Load() const;
    bool IsSaved() const { return _prefs->HasKey(Key); }
    void SaveSelected(Coordinates at) { _selected = at; }
    Coordinates LoadSelected() const { return _selected; }
    void Reset();

private:
    static constexpr const char* Key = "last_character_coordinates";
    std::shared_ptr<IUserPlayerPrefs> _prefs;
    Coordinates _selected;
};

// Counts something in the level, also across a restart.
class StoredCount {
public:
    StoredCount(std::shared_ptr<IUserPlayerPrefs> prefs, const char* key) : _prefs(std::move(prefs)), _key(key) {}
    void Increase() { _prefs->Set(_key, Get() + 1); }
    int Get() const { return _prefs->GetInt(_key, 0); }
    void Reset() { _prefs->Delete(_key); }

private:
    std::shared_ptr<IUserPlayerPrefs> _prefs;
    const char* _key;
};

// Why the last game was lost; readable until the next one starts.
class LoseCauseRepository {
public:
    static constexpr const char* LavaReachedCharacter = "lava_reached_character";
    static constexpr const char* LavaBlockedPath = "lava_blocked_path";
    static constexpr const char* UserBlockedPath = "user_blocked_path";
    static constexpr const char* UserResigned = "user_resigned";
    void Set(const std::string& cause) { _cause = cause; }
    const std::string& Get() const { return _cause; }  // empty: none
    void Reset() { _cause.clear(); }

private:
    std::string _cause;
};

// How often an offer was shown and bought in this level.
struct OfferCounts {
    int ShownTimes = 0, UsedTimes = 0;
};

// Rewards that were taken from a level's tiles: they stay taken, also when it's played again.
struct CollectedReward {
    Hex::Coordinates Coordinates;
    std::string Type;  // "coins" or "chest"
    void Fields(JsonFields& f) { f("Coordinates", Coordinates)("Type", Type); }
    bool operator==(const CollectedReward&) const = default;
};
class SubLevelCollectedRewardsRepository {
public:
    explicit SubLevelCollectedRewardsRepository(std::shared_ptr<IUserPlayerPrefs> prefs) : _prefs(std::move(prefs)) {}
    std::vector<CollectedReward> Get(int map, int level) const;
    void Add(int map, int level, const CollectedReward& reward);

private:
    std::shared_ptr<IUserPlayerPrefs> _prefs;
};

class UnfinishedLevelRepository final : public IUnfinishedLevelRepository {
public:
    explicit UnfinishedLevelRepository(std::shared_ptr<IUserPlayerPrefs> prefs) : _prefs(std::move(prefs)) {}
    void Save(int level) override { _prefs->Set(Key, level); }
    int GetLevel() override { return _prefs->GetInt(Key, NoLevelSaved); }
    void Clear() override { Save(NoLevelSaved); }
    bool LevelIsSet() override { return GetLevel() != NoLevelSaved; }

private:
    static constexpr const char* Key = "UNFINISHED_LEVEL";
    static constexpr int NoLevelSaved = -1;
    std::shared_ptr<IUserPlayerPrefs> _prefs;
};

// Whether the rules were shown on this device.
class HexGameplayTutorialRepository {
public:
    explicit HexGameplayTutorialRepository(std::shared_ptr<ILocalPlayerPrefs> prefs) : _prefs(std::move(prefs)) {}
    bool HasSeenTutorial() const { return _prefs->HasKey(Key); }
    void SaveTutorialSeen() { _prefs->Set(Key, 1); }

private:
    static constexpr const char* Key = "com.vandrel.singleplayer.tutorial.hex-gameplay";
    std::shared_ptr<ILocalPlayerPrefs> _prefs;
};

}  // namespace Vandrel::Hex
