#pragma once

#include "hex/game_events.h"
#include "hex/tile_events.h"
#include "streams/subject.h"

namespace Vandrel::Idols {

// Whether a hexagon map is in front and waits for the player: no question, no popup, no blast, and not the end of the level.
class MapAtRest {
public:
    explicit MapAtRest(MessageBroker bus);
    bool Value() const { return _atRest.Value(); }
    Observable<bool> Changes() const { return _atRest.Changes(); }
    bool IsOpen() const { return _isOpen; }  // with whatever lies over it

private:
    void Update() { _atRest.Set(_isOpen && _takesTouches); }
    Property<bool> _atRest{false};
    bool _isOpen = false, _takesTouches = true;
    Lifetime _life;
};

}  // namespace Vandrel::Idols
