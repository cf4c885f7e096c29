#pragma once

#include "board/flow.h"

namespace Vandrel::Board {

// For hosts without the board's table: what runs on each event of one kind, whichever flow is in charge.
//
//     GameFlowWhen::When<LevelWon>(*map, this, [this](const LevelWon& won) { Celebrate(won.Result); });
struct GameFlowWhen {
    template <class E>
    static Observable<std::shared_ptr<const E>> FilterEventsOfTypeFrom(IGameFlow& flow) {
        return flow.Events()
            .Select([](const FlowEventPtr& event) { return std::dynamic_pointer_cast<const E>(event); })
            .Where([](const std::shared_ptr<const E>& event) { return bool(event); });
    }
    template <class E>
    static Subscription When(IGameFlow& flow, auto&& owner, auto action) {
        return FilterEventsOfTypeFrom<E>(flow).Subscribe(owner, [action](const std::shared_ptr<const E>& event) {
            if constexpr (std::invocable<decltype(action), const E&>) action(*event);
            else action();
        });
    }
};

}  // namespace Vandrel::Board
