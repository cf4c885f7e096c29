#pragma once

#include "hex/tile_events.h"

namespace Vandrel::Hex {

// Whether tiles take touches. A touch has its outcome before the next one counts: the question that it asks is answered,
// the offer closed, the blast over.
class TilesInteractabilityService {
public:
    explicit TilesInteractabilityService(MessageBroker eventBus);
    bool AdmitTouches() const { return _reasons == 0; }
    // None while this stream runs, however it ends.
    template <class T>
    Observable<T> During(const Observable<T>& outcome) {
        return outcome.DoOnSubscribe([this] { Disable(); }).Finally([this] { Restore(); }).BoundTo(_life);
    }
    // Each needs its Restore; those that the level's end leaves open are forgotten.
    void Disable();
    void Restore();

private:
    MessageBroker _eventBus;
    int _reasons = 0;
    Lifetime _life;
};

}  // namespace Vandrel::Hex
