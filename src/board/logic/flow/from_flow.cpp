#include "logic/flow/from_flow.h"

#include "backend/game_settings.h"

namespace Vandrel::Board {

struct FromFlow::Inside : std::enable_shared_from_this<Inside> {
    std::shared_ptr<IGameFlow> flow;
    std::shared_ptr<IFlowCurrentState> currentState;
    std::shared_ptr<IGameSettingsService> settings;
    OnFailure onFailure;
    std::vector<Transition> transitions;
    Lifetime life;

    bool CurrentStateIsDifferent() const {
        if (!settings->GetBool("flow_state_validation_enabled", true)) return false;
        const auto current = currentState->Get();
        return current && current != flow;
    }

    void Handle(const IGameFlowEvent& event) {
        const auto keep = shared_from_this();  // a step may load the board anew, and the table goes with the old one
        for (std::size_t i = 0; i < transitions.size() && !OwnerOf(life)->Ended(); ++i) {
            const Transition& transition = transitions[i];
            if (!transition.fits(event) || CurrentStateIsDifferent()) continue;
            currentState->Set(transition.next);
            const auto fail = [keep = weak_from_this(), next = transition.next](const std::exception_ptr& error) {
                if (const auto inside = keep.lock()) inside->onFailure(next, error);
            };
            try {
                if (const Running running = transition.step(event)) running->Subscribe(life, Erased::NoHandler(), fail);
            } catch (...) {
                fail(std::current_exception());
            }
        }
    }
};

FromFlow::FromFlow(std::shared_ptr<IGameFlow> flow, std::shared_ptr<IFlowCurrentState> currentState, std::shared_ptr<IGameSettingsService> settings,
                   OnFailure onFailure)
    : _inside(std::make_shared<Inside>()) {
    _inside->flow = std::move(flow);
    _inside->currentState = std::move(currentState);
    _inside->settings = std::move(settings);
    _inside->onFailure = std::move(onFailure);
    _inside->flow->Events().Subscribe(_inside->life, [inside = _inside.get()](const FlowEventPtr& event) { inside->Handle(*event); });
}

FromFlow::~FromFlow() { _inside->life.End(); }

FromFlow& FromFlow::Add(Transition transition) {
    _inside->transitions.push_back(std::move(transition));
    return *this;
}

}  // namespace Vandrel::Board
