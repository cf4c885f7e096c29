#include "spare/temple_services.h"

#include "backend/game_settings.h"
#include "backend/player_identity.h"
#include "backend/player_prefs.h"
#include "backend/server_time.h"
#include "temple_trial/rules/days.h"

namespace Vandrel::Modes::TempleTrial {

namespace {

int WholeSeconds(TimeSpan time) { return int(std::max(0.0, std::nearbyint(time.TotalSeconds()))); }

}  // namespace

int TempleTrialService::GetCountdown() const { return _parts.Settings->GetInt("TEMPLE_TRIAL_COUNTDOWN_IN_SECONDS", 86400); }
int TempleTrialService::GetInitialCountdown() const { return _parts.Player->AccountIsNew() ? 0 : GetCountdown(); }
std::string TempleTrialService::Key() const { return _parts.Player->UserId() + "_TempleTrialTimeKey"; }

Maybe<DateTime> TempleTrialService::GetPlayTime() const {
    std::string text = _parts.Prefs->GetString(Key(), "");
    std::replace(text.begin(), text.end(), ' ', 'T');
    return DateTime::Parse(text);
}

void TempleTrialService::Restart(DateTime now, int seconds) {
    std::string text = now.AddSeconds(seconds).ToIso().substr(0, 19);
    std::replace(text.begin(), text.end(), 'T', ' ');
    _parts.Prefs->Set(Key(), text);
}

Observable<int> TempleTrialService::GetRemainingSeconds() {
    return Observable<int>::Defer([this] {
               return _parts.Time->GetUtcNow().Select([this](DateTime now) {
                   if (const Maybe<DateTime> play = GetPlayTime()) return WholeSeconds(*play - now);
                   Restart(now, GetInitialCountdown());
                   return GetInitialCountdown();
               });
           })
        .BoundTo(_life);
}

Observable<bool> TempleTrialService::IsAllowedToPlay() {
    return GetRemainingSeconds()
        .SelectMany([this](int remaining) {
            return _parts.Time->GetUtcNow().Select([this, remaining](DateTime now) {
                Restart(now, GetCountdown());
                return remaining < 1;
            });
        })
        .BoundTo(_life);
}

int TempleTrialService::GetSecondsSinceReady() {
    const Maybe<DateTime> play = GetPlayTime();
    return play ? WholeSeconds(_parts.Time->GetLocalUtcNow() - *play) : 0;
}

int TempleTrialService::GetLocalRemainingSeconds() {
    const DateTime now = _parts.Time->GetLocalUtcNow();
    if (!GetPlayTime()) Restart(now, GetInitialCountdown());
    return WholeSeconds(GetPlayTime().ValueOr(now) - now);
}

std::string DailyChallengeProgressRepository::Key() const { return "TAMBER.PROGRESS.Analytic" + _days->GetId() + _userId; }
void DailyChallengeProgressRepository::MarkAsStarted() { _prefs->Set(Key(), "True"); }
void DailyChallengeProgressRepository::MarkAsCompleted() { _prefs->Delete(Key()); }
bool DailyChallengeProgressRepository::HasAnyProgress() const { return _prefs->GetString(Key(), "") == "True" && !_days->IsNewDayChallenge(); }

const Level& MemoryLevelRepository::Get(int levelId) const {
    for (const Level& level : _levels)
        if (level.LevelId == levelId) return level;
    throw std::out_of_range("no door " + std::to_string(levelId));
}

void MemoryLevelRepository::Set(const Level& level) {
    std::erase_if(_levels, [&](const Level& one) { return one.LevelId == level.LevelId; });
    _levels.insert(std::find_if(_levels.begin(), _levels.end(), [&](const Level& one) { return one.LevelId > level.LevelId; }), level);
}

int InMemoryLocalInventoryRepository::GetCurrentAmount(const std::string& resource) const {
    const auto found = _amounts.find(resource);
    return found == _amounts.end() ? 0 : found->second;
}

Question::Question(int id, std::string text, QuestionCategory category) : Id(id), Text(std::move(text)), Category(category) {
    if (Text.starts_with('"')) Text.erase(0, 1);
    if (Text.ends_with('"')) Text.pop_back();
    for (std::size_t at = 0; (at = Text.find("\"\"", at)) != std::string::npos; ++at) Text.erase(at, 1);
}

std::vector<int> ActionGetOtherPositionLetters(const Row& answer, const Row& correctCode, const std::vector<int>& correctPositions) {
    std::vector<int> others(answer.size(), -1);
    for (std::size_t i = 0; i < correctCode.size(); ++i)
        for (std::size_t j = 0; answer.at(i) != correctCode[i] && j < answer.size(); ++j)
            if (answer[j] == correctCode[i] && others[j] < 0 && correctPositions.at(j) < 0) others[j] = int(i);
    return others;
}

}  // namespace Vandrel::Modes::TempleTrial
