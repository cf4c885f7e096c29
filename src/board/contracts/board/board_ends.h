#pragma once

#include "engine/ref.h"
#include "streams/observable.h"

namespace Vandrel::Board {

// What the first and the last tile of a board show when the pawn sets out or arrives.
class IStartTileFeedback {
public:
    virtual ~IStartTileFeedback() = default;
    virtual Observable<Unit> Execute() = 0;
};
class IFinishTileFeedback {
public:
    virtual ~IFinishTileFeedback() = default;
    virtual Observable<Unit> Execute(bool win) = 0;
};

// What else happens then.
class IStartOutcomeResolver {
public:
    virtual ~IStartOutcomeResolver() = default;
    virtual Observable<Unit> Execute() = 0;
};
class IFinishOutcomeResolver {
public:
    virtual ~IFinishOutcomeResolver() = default;
    virtual Observable<Unit> Execute() = 0;
};
using MakeStartOutcome = std::function<std::shared_ptr<IStartOutcomeResolver>(const Ref<IStartTileFeedback>&)>;
using MakeFinishOutcome = std::function<std::shared_ptr<IFinishOutcomeResolver>(const Ref<IFinishTileFeedback>&)>;

}  // namespace Vandrel::Board
