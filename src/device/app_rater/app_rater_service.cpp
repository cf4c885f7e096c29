#include "app_rater/app_rater_service.h"

#include "backend/game_settings.h"
#include "backend/player_prefs.h"
#include "engine/log.h"
#include "foundation/numbers.h"
#include "streams/scheduler.h"

namespace Vandrel::Device {
namespace {

constexpr const char* Opinion = "like";
constexpr const char* LevelsWon = "turns_played_since_rater_shown";
constexpr const char* AppliedConditions = "rater_applied_conditions_day";
constexpr const char* LeaguePrizes = "ranking_rewards_collected_count";
constexpr const char* OlderCache = "CustomRateConditionalService";
constexpr const char* DefaultRaterConditions = R"({"conditions":[{"since_day":0,"from_turn":2},{"since_day":2,"with_ranking_rewards_collected":1}]})";

struct RaterConditionsDto {
    std::vector<RaterConditionDto> conditions;
    void Fields(JsonFields& f) { f("conditions", conditions); }
};

void Add(IPlayerPrefs& prefs, const char* key, int more) { prefs.Set(key, prefs.GetInt(key, 0) + more); }

}  // namespace

void RaterConditionDto::Fields(JsonFields& f) {
    f("since_day", SinceDay)("from_turn", FromTurn)("with_ranking_rewards_collected", MinRankingRewardsCollected);
}

void AppRaterService::IncrementSessionCount() { Add(*_parts.player, "AppRaterSessionCount_", 1); }

void AppRaterService::RegisterWinLevelEvent() {
    TakeOverOlderCache();
    Add(*_parts.player, LevelsWon, 1);
}

Observable<bool> AppRaterService::ShowPreRater() {
    return Observable<bool>::Defer([this] {
        const Observable<bool> no = Observable<bool>::Return(false);
        if (_parts.device->HasKey(Opinion) || !_parts.settings->GetBool("apprater_feature", true)) return no;
        const auto& all = Conditions();
        const auto found = std::find_if(all.begin(), all.end(), [this](const RaterConditionDto& one) { return MeetsCondition(one); });
        if (found == all.end()) return no;
        // Before it opens: whoever ends the game then has been asked.
        MarkApplied(*found->SinceDay);
        if (found->MinRankingRewardsCollected) _parts.player->Delete(LeaguePrizes);
        return _parts.ask().Select([] { return true; });
    });
}

// Those about levels first.
const std::vector<RaterConditionDto>& AppRaterService::Conditions() {
    if (_conditions) return *_conditions;
    std::vector<RaterConditionDto> all;
    try {
        all = FromJson<RaterConditionsDto>(_parts.settings->GetString("rater_conditions", DefaultRaterConditions)).conditions;
    } catch (const std::exception& error) {
        Log(Severity::Warning, std::string("when to ask for a rating: ") + error.what());
    }
    std::erase_if(all,
                  [](const RaterConditionDto& one) { return !one.SinceDay || one.FromTurn.HasValue() == one.MinRankingRewardsCollected.HasValue(); });
    std::stable_partition(all.begin(), all.end(), [](const RaterConditionDto& one) { return one.FromTurn.HasValue(); });
    _conditions = std::move(all);
    return *_conditions;
}

bool AppRaterService::MeetsCondition(const RaterConditionDto& condition) const {
    const Maybe<DateTime> installed = _parts.installed();
    if (installed && Clock::UtcNow() - *installed < TimeSpan::FromDays(*condition.SinceDay)) return false;
    if (!installed && *condition.SinceDay > 0) return false;
    if (condition.MinRankingRewardsCollected) return _parts.player->GetInt(LeaguePrizes, 0) >= *condition.MinRankingRewardsCollected;
    const std::vector<int> applied = AppliedDays();
    return _parts.player->GetInt(LevelsWon, 0) >= *condition.FromTurn &&
           std::find(applied.begin(), applied.end(), *condition.SinceDay) == applied.end();
}

std::vector<int> AppRaterService::AppliedDays() const {
    std::vector<int> days;
    for (const std::string& day : Split(_parts.player->GetString(AppliedConditions, ""), ';'))
        if (const Maybe<int> number = ParseInt(day)) days.push_back(*number);
    return days;
}

void AppRaterService::MarkApplied(int day) {
    const std::vector<int> days = AppliedDays();
    if (std::find(days.begin(), days.end(), day) != days.end()) return;
    const std::string before = _parts.player->GetString(AppliedConditions, "");
    _parts.player->Set(AppliedConditions, before + (before.empty() ? "" : ";") + std::to_string(day));
}

// What earlier versions counted, once.
void AppRaterService::TakeOverOlderCache() {
    const std::string cache = _parts.player->GetString(OlderCache, "");
    if (cache.empty()) return;
    _parts.player->Delete(OlderCache);
    try {
        const JsonValue values = JsonValue::Parse(cache);
        if (const JsonValue* levels = values.Find("criteriaKey")) Add(*_parts.player, LevelsWon, int(levels->AsInteger()));
        for (const int day : _parts.settings->GetInts("apprater_days", "0;1;4;6"))
            if (const JsonValue* asked = values.Find("occasion_" + std::to_string(day)); asked && asked->AsBool()) MarkApplied(day);
    } catch (const std::exception& error) {
        Log(Severity::Warning, std::string("what an earlier version counted for the rating: ") + error.what());
    }
}

}  // namespace Vandrel::Device
