#pragma once

#include "board/flow.h"
#include "streams/lifetime.h"
#include "streams/maybe.h"

namespace Vandrel {
class IGameSettingsService;
}

namespace Vandrel::Board {

// Whose events count at the moment. Doesn't keep the flow alive: one that went with its board counts as none.
class InMemoryFlowCurrentState final : public IFlowCurrentState {
public:
    void Set(std::shared_ptr<IGameFlow> flow) override { _flow = flow; }
    std::shared_ptr<IGameFlow> Get() override { return _flow.lock(); }
    void Reset() override { _flow.reset(); }

private:
    std::weak_ptr<IGameFlow> _flow;
};

// The transitions that leave one flow. An event moves the current state on first and then runs its step; events of a
// flow that isn't current are dropped, so that nothing starts a second chain.
class FromFlow {
public:
    // A step failed that should have led to `next`.
    using OnFailure = std::function<void(const std::shared_ptr<IGameFlow>& next, std::exception_ptr error)>;

    FromFlow(std::shared_ptr<IGameFlow> flow, std::shared_ptr<IFlowCurrentState> currentState, std::shared_ptr<IGameSettingsService> settings,
             OnFailure onFailure);
    FromFlow(const FromFlow&) = delete;
    ~FromFlow();  // ends the steps under way

    // The step takes the event or nothing, and returns nothing or a stream, which is run to its end.
    template <class E, class F>
    FromFlow& When(std::shared_ptr<IGameFlow> next, F step) {
        return Add({[](const IGameFlowEvent& event) { return dynamic_cast<const E*>(&event) != nullptr; }, std::move(next),
                    [step = std::move(step)](const IGameFlowEvent& event) -> Running {
                        const auto run = [&] {
                            if constexpr (std::is_invocable_v<const F&, const E&>) return step(static_cast<const E&>(event));
                            else return step();
                        };
                        if constexpr (std::is_void_v<decltype(run())>) {
                            run();
                            return Nothing;
                        } else {
                            return run();
                        }
                    }});
    }

private:
    using Running = Maybe<Observable<Unit>>;
    struct Transition {
        bool (*fits)(const IGameFlowEvent& event);
        std::shared_ptr<IGameFlow> next;
        std::function<Running(const IGameFlowEvent& event)> step;
    };
    struct Inside;

    FromFlow& Add(Transition transition);
    std::shared_ptr<Inside> _inside;
};

}  // namespace Vandrel::Board
