#include "idols/idol_found.h"

#include "backend/player_prefs.h"
#include "hex/game_events.h"

namespace Vandrel::Idols {
namespace {

const TimeSpan Moment = TimeSpan::FromSeconds(3);
constexpr const char* Key = "IdolToIntroduce";

}  // namespace

IdolFound::IdolFound(std::shared_ptr<IUserPlayerPrefs> prefs, std::shared_ptr<IdolsService> idols, std::shared_ptr<MapAtRest> map, MessageBroker bus,
                     std::shared_ptr<IIdolsNavigator> navigator, std::shared_ptr<IdolsMetrics> metrics)
    : _prefs(std::move(prefs)), _idols(std::move(idols)), _map(std::move(map)), _navigator(std::move(navigator)) {
    const Observable<Unit> found = bus.Receive<IdolAcquiredEvent>()
                                       .Do([this, metrics](const IdolAcquiredEvent& acquired) {
                                           metrics->TrackIdolAcquired(acquired.IdolId);
                                           _prefs->Set(Key, true);
                                       })
                                       .AsUnit();
    found.Merge(bus.Receive<Hex::SubLevelStartEvent>().AsUnit())
        .Where([this] { return IsWaiting(); })
        .Delay(Moment)
        .SelectMany([this] { return _map->Changes().StartWith(_map->Value()).Where([](bool atRest) { return atRest; }).Take(1); })
        .Subscribe(_life, [this] { Show(); });
}

bool IdolFound::IsWaiting() const { return _prefs->GetBool(Key, false) && _idols->GetActiveIdol(); }

Observable<Unit> IdolFound::Introduce() {
    return Observable<Unit>::Defer([this] {
               if (!IsWaiting()) return Observable<Unit>::Return({});
               _prefs->Delete(Key);
               return _navigator->NavigateToIdolAcquirePopup()
                   .SelectMany([navigator = _navigator] { return navigator->NavigateToIdolTutorial(); })
                   .OrLog()
                   .TakeLast()
                   .DefaultIfEmpty();
           })
        .BoundTo(_life);
}

}  // namespace Vandrel::Idols
