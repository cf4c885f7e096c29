#include "foundation/cache.h"

namespace Vandrel {

void CacheLock::Begin() {
    if (_state == CacheStates::Locked && !_allowConcurrent) throw ConcurrentOperationException();
    _state = CacheStates::Locked;
    ++_trackedCommands;
}

void CacheLock::End() {
    if (--_trackedCommands > 0) return;
    _state = CacheStates::Invalid;
    _released.OnNext();
}

Observable<Unit> CacheLock::Released() const { return _released.AsObservable().Take(1); }

}  // namespace Vandrel
