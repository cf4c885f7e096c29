#pragma once

#include "streams/observable.h"

namespace Vandrel::Board {

// What a stage of a turn announces: small immutable objects, shared, told apart by their class.
class IGameFlowEvent {
public:
    virtual ~IGameFlowEvent() = default;
};
using FlowEventPtr = std::shared_ptr<const IGameFlowEvent>;

// A stage of a turn. None knows which comes next: the board's table does.
class IGameFlow {
public:
    virtual ~IGameFlow() = default;
    virtual Observable<FlowEventPtr> Events() = 0;
};

class IFlowCurrentState {
public:
    virtual ~IFlowCurrentState() = default;
    virtual void Set(std::shared_ptr<IGameFlow> flow) = 0;
    virtual std::shared_ptr<IGameFlow> Get() = 0;  // none at first and after Reset
    virtual void Reset() = 0;
};

}  // namespace Vandrel::Board
