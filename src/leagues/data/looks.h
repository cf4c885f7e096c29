#pragma once

#include "engine/asset.h"

namespace Vandrel::Leagues {

// How a league looks.
struct LeagueData {
    int PrefabId = 0;
    std::string TranslationId;  // of its name
    Sprite Emblem;
    std::string Colour;  // of its ribbons and plates
};

// Leagues/leagues.asset
class InMemoryScriptableLeagueDataRepository final : public Asset {
public:
    static std::shared_ptr<InMemoryScriptableLeagueDataRepository> Load();
    const LeagueData* GetLeagueDataBy(int prefabId) const;             // null, and a line in the log, for one that the game has no pictures of
    // As the server calls it, in any letter case; else by its number; else it has that plain name, and no emblem.
    LeagueData GetLeagueOrPlain(const std::string& name, int prefabId) const;
    void OnLoaded() override;

private:
    std::vector<std::string> _names = Field("names", &_names);
    std::vector<std::string> _tids = Field("tids", &_tids);
    std::vector<Sprite> _emblems = Field("emblems", &_emblems);
    std::vector<std::string> _colours = Field("colours", &_colours);
    std::vector<LeagueData> _leagues;
};

// What earns trophies, as the help shows it.
struct ScoreEventLook {
    std::string Id, TranslationId;
    Sprite Icon;
    float Width = 0;
};

// Leagues/score_events.asset
class InMemoryScriptableScoreEventsRepository final : public Asset {
public:
    static std::shared_ptr<InMemoryScriptableScoreEventsRepository> Load();
    const ScoreEventLook* GetScoreEventBy(const std::string& eventId) const;  // in any letter case; null for one that the game doesn't know
    void OnLoaded() override;

private:
    std::vector<std::string> _ids = Field("ids", &_ids);
    std::vector<std::string> _tids = Field("tids", &_tids);
    std::vector<Sprite> _icons = Field("icons", &_icons);
    std::vector<float> _widths = Field("widths", &_widths);
    std::vector<ScoreEventLook> _scoreEvents;
};

// By place: of a table's row, a tier's button, a season's end.
Sprite MedalOf(int place, const std::vector<int>& bounds);
// The chest that waits there, as rewards name it: "CHEST_XL".
std::string ChestOf(int place, const std::vector<int>& bounds);
Sprite PictureOfChest(const std::string& chest);
Sprite PictureOfResource(const std::string& resource);  // none: the game doesn't know it

}  // namespace Vandrel::Leagues
