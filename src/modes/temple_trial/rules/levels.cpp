#include "temple_trial/rules/levels.h"

#include "backend/player_prefs.h"
#include "engine/log.h"
#include "foundation/json_record.h"
#include "streams/scheduler.h"

namespace Vandrel::Modes::TempleTrial {

TimeSpan Level::GetCooldownToPlay() const { return std::max(TimeSpan::Zero(), ExpirationDate.ValueOr(DateTime::Min()) - Clock::UtcNow()); }

void Level::Fields(JsonFields& f) {
    DateTime until = ExpirationDate.ValueOr(DateTime::Min());
    f("LevelId", LevelId)("Coins", SecondChancePrice)("ExpirationDate", until)("WordLength", CodeLength)("State", State)(
        "VideoRewardAvailable", VideoRewardAvailable)("Reward", Reward);
    if (f.Reading() && until != DateTime::Min()) ExpirationDate = until;
}

namespace {

// What somebody has written by hand must not bring the game down.
bool MakesADay(const std::vector<Level>& levels, std::size_t count) {
    if (levels.size() != count) return false;
    for (std::size_t i = 0; i < count; ++i)
        if (levels[i].LevelId != int(i) || levels[i].CodeLength < 1 || levels[i].CodeLength > LongestCode || levels[i].State < LevelState::Unlock ||
            levels[i].State > LevelState::Retry)
            return false;
    return true;
}

}  // namespace

std::vector<Level> LocalLevelService::GetAll() const {
    const std::string text = _prefs->GetString(Key(), "");
    if (text.empty()) return {};
    try {
        std::vector<Level> levels = FromJson<std::vector<Level>>(text);
        const TimeSpan longest = TimeSpan::FromSeconds(_configuration.PenaltyForLosingLevelInSeconds);
        for (Level& level : levels)
            if (level.GetCooldownToPlay() > longest) level.ExpirationDate = Nothing;  // set by a clock that has been put back since
        if (MakesADay(levels, _configuration.LevelRewards.size())) return levels;
        Log(Severity::Warning, "the trial's doors are no day's: a new one begins");
    } catch (const std::exception& error) {
        Log(Severity::Warning, std::string("the trial's doors can't be read, a new day begins: ") + error.what());
    }
    return {};
}

Maybe<Level> LocalLevelService::Current() const {
    for (const Level& level : GetAll())
        if (level.State == LevelState::Unlock || level.State == LevelState::Retry) return level;
    return Nothing;
}

int LocalLevelService::CompletedLevels() const {
    const std::vector<Level> levels = GetAll();
    return int(std::count_if(levels.begin(), levels.end(), [](const Level& level) { return level.State == LevelState::Complete; }));
}

bool LocalLevelService::IsComplete() const { return CompletedLevels() == int(_configuration.LevelRewards.size()); }

void LocalLevelService::Reset() {
    std::vector<Level> levels;
    for (int i = 0; i < int(_configuration.LevelRewards.size()); ++i)
        levels.push_back({.LevelId = i,
                          .CodeLength = std::min(4 + i, LongestCode),
                          .State = i == 0 ? LevelState::Unlock : LevelState::Lock,
                          .SecondChancePrice = _configuration.PriceSecondChance,
                          .ExpirationDate = {},
                          .VideoRewardAvailable = true,
                          .Reward = _configuration.LevelRewards[std::size_t(i)]});
    Set(levels);
}

void LocalLevelService::Set(const std::vector<Level>& levels) { _prefs->Set(Key(), ToJson(levels).ToText()); }

void LocalLevelService::Change(int levelId, const std::function<void(Level&)>& change) {
    std::vector<Level> levels = GetAll();
    if (levelId < 0 || levelId >= int(levels.size())) return;
    change(levels[std::size_t(levelId)]);
    Set(levels);
}

void LocalLevelService::MarkAsComplete(int levelId) {
    Change(levelId, [](Level& level) {
        level.State = LevelState::Complete;
        level.ExpirationDate = Nothing;
    });
    Change(levelId + 1, [](Level& next) {
        if (next.State == LevelState::Lock) next.State = LevelState::Unlock;
    });
}

void LocalLevelService::MarkAsLost(int levelId) {
    Change(levelId, [this](Level& level) {
        if (level.State == LevelState::Complete) return;
        level.State = LevelState::Retry;
        level.ExpirationDate = Clock::UtcNow().AddSeconds(_configuration.PenaltyForLosingLevelInSeconds);
    });
}

void LocalLevelService::MarkAsUnlock(int levelId) {
    Change(levelId, [](Level& level) {
        if (level.State == LevelState::Complete) return;
        level.State = LevelState::Unlock;
        level.ExpirationDate = Nothing;
    });
}

void LocalLevelService::BuyBack(int levelId) {
    MarkAsUnlock(levelId);
    ClearSecondChancePrice(levelId);
    AvailableVideoRewardForLevel(levelId);
}

void LocalLevelService::IncrementSecondChancePrice(int levelId) {
    Change(levelId, [](Level& level) { level.SecondChancePrice *= 2; });
}
void LocalLevelService::ClearSecondChancePrice(int levelId) {
    Change(levelId, [this](Level& level) { level.SecondChancePrice = _configuration.UnlockLevelPrice; });
}
void LocalLevelService::AvailableVideoRewardForLevel(int levelId) {
    Change(levelId, [](Level& level) { level.VideoRewardAvailable = true; });
}
void LocalLevelService::DisableVideoRewardForLevel(int levelId) {
    Change(levelId, [](Level& level) { level.VideoRewardAvailable = false; });
}

}  // namespace Vandrel::Modes::TempleTrial
