#include "logic/domain/finish_level.h"

#include "backend/http_errors.h"
#include "board/game_events.h"
#include "foundation/json_record.h"

namespace Vandrel::Board {
namespace {

constexpr const char* UnsentKey = "won_levels_to_report";

struct Report {
    std::string id;  // of its request: sent again after a lost answer, it gives the level's life back once
    int level = 0, stars = 0;
    void Fields(JsonFields& f) { f("id", id)("level", level)("stars", stars); }
    bool operator==(const Report&) const = default;
};
using Reports = std::map<std::string, std::vector<Report>>;  // by player

Reports Read(const IPlayerPrefs& prefs) {
    try {
        return FromJson<Reports>(prefs.GetString(UnsentKey, "{}"));
    } catch (const std::exception&) {
        return {};  // unreadable: start anew
    }
}
void Write(IPlayerPrefs& prefs, const Reports& reports) { prefs.Set(UnsentKey, ToJson(reports).ToText()); }

void Forget(IPlayerPrefs& prefs, const std::string& user, const Report& report) {
    Reports reports = Read(prefs);
    auto& own = reports[user];
    if (const auto found = std::find(own.begin(), own.end(), report); found != own.end()) own.erase(found);
    if (own.empty()) reports.erase(user);
    Write(prefs, reports);
}

}  // namespace

void FinishLevelMetricsService::TrackLevelFinishedMetrics(const Ref<ITile>& tile) {
    _notifyEvent->Execute(std::make_shared<const LevelFinishedEvent>("level_finished", tile->GetLevelType()));
    static constexpr std::pair<int, const char*> milestones[] = {
        {10, "tenth_level_completed"}, {20, "twentieth_level_completed"}, {30, "thirtieth_level_completed"}};
    for (const auto& [level, event] : milestones)
        if (tile->GetLevelNumber() == level && _player->Get().HighestLevelCompleted + 1 == level)
            _notifyEvent->Execute(AnalyticEvent::With(AnalyticType::Gameplay, event));
}

void RecordCompletedLevel::Execute() {
    const Player player = _player->Get();
    if (player.HighestLevelCompleted >= player.Level || _currentTile->Get()->GetTileType() == TileType::Finish) return;
    _player->SetLastLevel(player.Level);
    _tagger->SetUserProperty("last_level_completed", player.Level);
}

Observable<Unit> WinLevelService::Notify(int currentLevel, int starsCollected) {
    return Observable<Unit>::Defer([this, currentLevel, starsCollected] {
               Reports reports = Read(*_prefs);
               reports[_userId()].push_back({NewRequestId(), currentLevel, starsCollected});
               Write(*_prefs, reports);
               return SendWhatIsLeft();
           })
        .BoundTo(_life);
}

Observable<Unit> WinLevelService::SendWhatIsLeft() {
    return Observable<Unit>::Defer([this] {
               if (!std::exchange(_sending, true)) {
                   const ReplaySubject<Unit> sent(1);
                   _sent = sent;
                   SendNext().Subscribe(
                       _life, Erased::NoHandler(),
                       [this, sent](std::exception_ptr error) {
                           _sending = false;
                           sent.OnError(error);
                       },
                       [this, sent] {
                           _sending = false;
                           sent.OnNext(Unit());
                           sent.OnCompleted();
                       });
                   return sent.AsObservable();
               }
               return _sent.AsObservable();
           })
        .BoundTo(_life);
}

Observable<Unit> WinLevelService::SendNext() {
    return Observable<Unit>::Defer([this] {
        const std::string user = _userId();
        const Reports reports = Read(*_prefs);
        const auto own = reports.find(user);
        if (own == reports.end() || own->second.empty()) return Observable<Unit>::Empty();
        const Report report = own->second.front();
        // What the backend refuses it would refuse for ever; anything else is tried again later.
        return _api->UpdateAsObservable(report.level, report.stars, report.id)
            .Catch<HttpWebResponseError>(
                [](const HttpWebResponseError& error) { return error.IsFinal() ? Observable<Unit>::Empty() : Observable<Unit>::Throw(error); })
            .ContinueWith([this, user, report] {
                Forget(*_prefs, user, report);
                return SendNext();
            });
    });
}

}  // namespace Vandrel::Board
