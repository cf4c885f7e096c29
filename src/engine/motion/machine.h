#pragma once

#include "motion/description.h"

namespace Vandrel {

// Runs one description: parameters, current states, times. Knows no scene.
class Machine {
public:
    explicit Machine(std::shared_ptr<const Description> description);

    const Description& Plan() const { return *_plan; }
    // The same states with other motions, lengths and events; what runs goes on.
    void SetPlan(std::shared_ptr<const Description> sameMachine) { _plan = std::move(sameMachine); }
    void Restart();  // parameters as declared, each layer at its entry state

    bool Set(const std::string& parameter, float value);  // false: not known
    float Get(const std::string& parameter) const;

    // Events that came due, in their order. Each state entered is current for at least one update.
    void Update(float seconds, std::vector<const AnimatorEvent*>& due);
    void Play(int layer, int state, float normalisedTime);

    struct Layer {
        int state = 0;
        double time = 0;        // seconds since it was entered
        bool fresh = true;      // entered since the last update
        bool young = true;      // seen in its first pose only
        std::size_t fired = 0;  // events of this round that are done
        int next = -1;          // the state that is being mixed in; -1: no transition runs
        double nextTime = 0;
        float over = 0, mixed = 0;
        std::size_t nextFired = 0;
    };
    const Layer& At(int layer) const { return _layers[layer]; }
    int LayerCount() const { return static_cast<int>(_layers.size()); }
    float NormalisedTime(int layer) const;  // loops + fraction; 1 at the end of a state that doesn't loop
    bool EventsLeft(int layer) const;       // in the current round
    bool WillMove(int layer) const;         // the next update leaves the current state, whatever time has passed
    bool Resting() const;                   // an update without new parameters would change nothing

private:
    const AnimatorState& StateOf(int layer, int state) const { return _plan->layers[layer].states[state]; }
    void Run(const AnimatorState& state, double& time, std::size_t& fired, float seconds, std::vector<const AnimatorEvent*>& due) const;
    const Transition* Due(int layer) const;
    bool Holds(const Condition& condition) const;
    void Leave(const AnimatorState& state, std::size_t fired, std::vector<const AnimatorEvent*>& due) const;

    std::shared_ptr<const Description> _plan;
    std::vector<float> _values;
    std::vector<Layer> _layers;
    bool _changed = true;  // parameters, since the last update
};

}  // namespace Vandrel
