#include "idols/idol_found.h"

namespace Vandrel::Idols {
namespace {
const TimeSpan Moment = TimeSpan::FromSeconds(3);
}

IdolFound::IdolFound(std::shared_ptr<IdolsService> idols, std::shared_ptr<MapAtRest> map, std::shared_ptr<Shell::IQlvEventBus> bus,
                     std::shared_ptr<IIdolsNavigator> navigator, std::shared_ptr<IdolsMetrics> metrics)
    : _idols(std::move(idols)), _map(std::move(map)), _navigator(std::move(navigator)) {
    bus->Receive<IdolAcquiredEvent>()
        .Do([this, metrics](const IdolAcquiredEvent& acquired) {
            metrics->TrackIdolAcquired(acquired.IdolId);
            _isWaiting = true;
        })
        .Delay(Moment)
        .SelectMany([this] { return _map->Changes().StartWith(_map->Value()).Where([](bool atRest) { return atRest; }).Take(1); })
        .Subscribe(_life, [this] { Show(); });
}

Observable<Unit> IdolFound::Introduce() {
    return Observable<Unit>::Defer([this] {
               if (!IsWaiting()) return Observable<Unit>::Return({});
               _isWaiting = false;
               return _navigator->NavigateToIdolAcquirePopup()
                   .SelectMany([navigator = _navigator] { return navigator->NavigateToIdolTutorial(); })
                   .OrLog()
                   .TakeLast()
                   .DefaultIfEmpty();
           })
        .BoundTo(_life);
}

}  // namespace Vandrel::Idols
