#include "logic/stars/times_played.h"

#include "foundation/analytic_event.h"
#include "foundation/event_parameters.h"
#include "foundation/json_record.h"

namespace Vandrel::Board {
namespace {

constexpr const char* Key = "LevelTimesPlayed";

struct LevelTimePlayed {
    int LevelId = 0, TimesPlayed = 0;
    void Fields(JsonFields& f) { f("LevelId", LevelId)("TimesPlayed", TimesPlayed); }
};

std::vector<LevelTimePlayed> Read(const IPlayerPrefs& prefs) {
    try {
        return FromJson<std::vector<LevelTimePlayed>>(prefs.GetString(Key, "[]"));
    } catch (const std::exception&) {
        return {};  // unreadable: count anew
    }
}

}  // namespace

int PlayerPrefsLevelTimesPlayedRepository::Get(int level) {
    const auto all = Read(*_prefs);
    const auto found = std::find_if(all.begin(), all.end(), [level](const LevelTimePlayed& one) { return one.LevelId == level; });
    return found == all.end() ? 0 : found->TimesPlayed;
}

void PlayerPrefsLevelTimesPlayedRepository::Increment(int level) {
    auto all = Read(*_prefs);
    const auto found = std::find_if(all.begin(), all.end(), [level](const LevelTimePlayed& one) { return one.LevelId == level; });
    if (found == all.end()) all.push_back({level, 1});
    else ++found->TimesPlayed;
    _prefs->Set(Key, ToJson(all).ToText());
}

void GameplayMetricsAdapter::TrackBonusLevelClaimed() {
    const int level = _player->Get().Level, times = _timesPlayed->Get(level);
    _notifyEvent->Execute(AnalyticEvent::With(AnalyticType::Gameplay, "bonus_level_claimed", false,
                                              {{"board_id", _tracker->GetBoardNumber()},
                                               {"level_number", level},
                                               {"times_played", times},
                                               {"level_id", std::to_string(level) + "-" + std::to_string(times)}}));
}

}  // namespace Vandrel::Board
