#pragma once

#include "board/flow_events.h"
#include "streams/subject.h"

namespace Vandrel::Board {

// What all stages of a turn have in common: each tells how it ended by an event of its own.
class GameFlow : public IGameFlow {
public:
    Observable<FlowEventPtr> Events() override { return _events; }

protected:
    // The next stage runs inside this call: nothing may follow it that relies on this one.
    template <class E, class... A>
    void Emit(A&&... arguments) {
        _events.OnNext(std::make_shared<const E>(std::forward<A>(arguments)...));
    }
    void Pass(FlowEventPtr event) { _events.OnNext(event); }

private:
    Subject<FlowEventPtr> _events;
};

// The first item of a step that a turn waits for, and `otherwise` should it fail (which is logged) or have none: a turn
// never stops half way.
template <class T>
Observable<T> AnswerOr(const Observable<T>& step, T otherwise, std::source_location place = std::source_location::current()) {
    return step.OrLog(place).Take(1).DefaultIfEmpty(std::move(otherwise));
}
inline Observable<Unit> Done(const Observable<Unit>& step, std::source_location place = std::source_location::current()) {
    return AnswerOr(step, Unit(), place);
}

}  // namespace Vandrel::Board
